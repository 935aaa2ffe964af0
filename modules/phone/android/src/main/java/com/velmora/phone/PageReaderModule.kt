package com.velmora.phone

import android.os.Handler
import android.os.Looper
import expo.modules.kotlin.Promise
import expo.modules.kotlin.exception.CodedException
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.functions.Queues
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/** Reads one page of the web at a time, unseen: the browsers of libraries have to stand on the screen. */
class PageReaderModule : Module() {
  private val main = Handler(Looper.getMainLooper())
  private var page: HiddenPage? = null

  private fun stop() {
    page?.fail(CodedException("The page is not wanted any more"))
    page = null
  }

  override fun definition() = ModuleDefinition {
    Name("PageReader")

    AsyncFunction("read") { address: String, script: String, promise: Promise ->
      stop()
      val context = appContext.reactContext ?: throw Exceptions.ReactContextLost()
      page = HiddenPage(context, script, promise).also { it.open(address) }
    }.runOnQueue(Queues.MAIN)

    AsyncFunction("stop") { stop() }.runOnQueue(Queues.MAIN)

    OnDestroy { main.post { stop() } }
  }
}
