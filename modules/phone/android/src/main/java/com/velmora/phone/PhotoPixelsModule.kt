package com.velmora.phone

import android.graphics.BitmapFactory
import android.net.Uri
import expo.modules.kotlin.exception.CodedException
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import java.nio.ByteBuffer

/** A small photo as its pixels, for what looks at them in JavaScript: unpacked there, it takes seconds. */
class PhotoPixelsModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("PhotoPixels")
    // Four bytes a pixel, row by row: red, green, blue and how dense it is.
    AsyncFunction("read") { photo: Uri ->
      val picture = BitmapFactory.decodeFile(photo.path) ?: throw CodedException("This is no picture")
      ByteBuffer.allocate(picture.byteCount).also { picture.copyPixelsToBuffer(it) }.array()
    }
  }
}
