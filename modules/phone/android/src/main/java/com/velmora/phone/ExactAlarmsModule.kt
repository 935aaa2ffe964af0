package com.velmora.phone

import android.app.AlarmManager
import android.content.Context
import android.content.Intent
import android.net.Uri
import android.os.Build
import android.provider.Settings
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/**
 * Whether the app's alarms ring to the minute, which travellers allow in the phone's settings. The
 * library that sets the alarms knows, and doesn't tell.
 */
class ExactAlarmsModule : Module() {
  private val context: Context
    get() = appContext.reactContext ?: throw Exceptions.ReactContextLost()

  private fun isAllowed(): Boolean {
    if (Build.VERSION.SDK_INT < Build.VERSION_CODES.S) return true
    val alarms = context.getSystemService(Context.ALARM_SERVICE) as AlarmManager
    return alarms.canScheduleExactAlarms()
  }

  private fun openSettings() {
    if (Build.VERSION.SDK_INT < Build.VERSION_CODES.S) return
    val own = Uri.parse("package:${context.packageName}")
    val page = Intent(Settings.ACTION_REQUEST_SCHEDULE_EXACT_ALARM, own)
    context.startActivity(page.addFlags(Intent.FLAG_ACTIVITY_NEW_TASK))
  }

  override fun definition() = ModuleDefinition {
    Name("ExactAlarms")
    Function("allowed") { isAllowed() }
    Function("openSettings") { openSettings() }
  }
}
