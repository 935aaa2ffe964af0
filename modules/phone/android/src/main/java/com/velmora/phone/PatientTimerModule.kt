package com.velmora.phone

import android.os.Handler
import android.os.Looper
import expo.modules.kotlin.Promise
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/** Waits also while another app is in front, where the timers of JavaScript stand still. */
class PatientTimerModule : Module() {
  private val main = Handler(Looper.getMainLooper())

  override fun definition() = ModuleDefinition {
    Name("PatientTimer")
    AsyncFunction("wait") { milliseconds: Double, promise: Promise ->
      main.postDelayed({ promise.resolve(null) }, milliseconds.toLong())
    }
  }
}
