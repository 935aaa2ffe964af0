package com.velmora.phone

import android.content.Intent
import android.net.Uri
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/** Shows a file in the app that the phone has for it. Sharing only offers apps that send or keep it. */
class FileViewerModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("FileViewer")
    AsyncFunction("open") { address: Uri, type: String? ->
      val view = Intent(Intent.ACTION_VIEW)
        .setDataAndType(address, type)
        .addFlags(Intent.FLAG_GRANT_READ_URI_PERMISSION)
      appContext.throwingActivity.startActivity(view)
    }
  }
}
