package com.velmora.phone

import android.annotation.SuppressLint
import android.content.Context
import android.os.Handler
import android.os.Looper
import android.webkit.RenderProcessGoneDetail
import android.webkit.WebResourceRequest
import android.webkit.WebView
import android.webkit.WebViewClient
import expo.modules.kotlin.Promise
import expo.modules.kotlin.exception.CodedException

/** After the page has loaded, its own scripts still write its text. */
private const val DRAWING_MS = 2000L

/** A page that is loaded, read and thrown away. On the main thread only. */
internal class HiddenPage(
  context: Context,
  private val script: String,
  private val promise: Promise
) {
  private val main = Handler(Looper.getMainLooper())
  private val view = WebView(context)
  private var isOver = false

  fun open(address: String) {
    setUp()
    view.loadUrl(address)
  }

  fun fail(reason: CodedException) = end { promise.reject(reason) }

  @SuppressLint("SetJavaScriptEnabled")
  private fun setUp() {
    view.settings.apply {
      javaScriptEnabled = true
      domStorageEnabled = true
      allowFileAccess = false
      allowContentAccess = false
      // Only words are read.
      blockNetworkImage = true
    }
    // Pages leave out what has no room.
    view.layout(0, 0, 1080, 1920)
    view.webViewClient = object : WebViewClient() {
      /** Social pages send phones on to their own app, which would open over this one. */
      override fun shouldOverrideUrlLoading(view: WebView, request: WebResourceRequest) =
        request.url.scheme.orEmpty().lowercase() !in setOf("http", "https")

      /** Comes once more for each page that the address leads on to. */
      override fun onPageFinished(view: WebView, url: String) {
        main.removeCallbacksAndMessages(null)
        main.postDelayed({ read() }, DRAWING_MS)
      }

      override fun onRenderProcessGone(view: WebView, detail: RenderProcessGoneDetail): Boolean {
        fail(CodedException("The page has crashed"))
        return true
      }
    }
  }

  private fun read() {
    if (!isOver) view.evaluateJavascript(script) { found -> end { promise.resolve(found) } }
  }

  private fun end(answer: () -> Unit) {
    if (isOver) return
    isOver = true
    main.removeCallbacksAndMessages(null)
    view.destroy()
    answer()
  }
}
