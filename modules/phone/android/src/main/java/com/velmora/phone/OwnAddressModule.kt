package com.velmora.phone

import android.content.Context
import android.net.ConnectivityManager
import android.net.NetworkCapabilities
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import java.net.Inet4Address
import java.net.NetworkInterface

/**
 * Where phones on the same Wi-Fi reach this one, also when the Wi-Fi is its own hotspot: the libraries
 * know only the address on a Wi-Fi that it has joined.
 */
class OwnAddressModule : Module() {
  private val context: Context
    get() = appContext.reactContext ?: throw Exceptions.ReactContextLost()

  private fun read(): String? {
    val connectivity = context.getSystemService(Context.CONNECTIVITY_SERVICE) as ConnectivityManager
    val joined = mutableSetOf<String>()
    val elsewhere = mutableSetOf<String>()
    @Suppress("DEPRECATION")
    val networks = connectivity.allNetworks
    for (network in networks) {
      val name = connectivity.getLinkProperties(network)?.interfaceName ?: continue
      val kind = connectivity.getNetworkCapabilities(network) ?: continue
      val isOutside = kind.hasTransport(NetworkCapabilities.TRANSPORT_CELLULAR) ||
        kind.hasTransport(NetworkCapabilities.TRANSPORT_VPN)
      (if (isOutside) elsewhere else joined).add(name)
    }
    return NetworkInterface.getNetworkInterfaces()?.toList().orEmpty()
      .filter { it.isUp && !it.isLoopback && it.name !in elsewhere }
      // A hotspot is none of the networks that the phone has joined. Who turns it on means it.
      .sortedBy { it.name in joined }
      .flatMap { it.inetAddresses.toList() }
      .firstOrNull { it is Inet4Address && it.isSiteLocalAddress }
      ?.hostAddress
  }

  override fun definition() = ModuleDefinition {
    Name("OwnAddress")
    Function("read") { read() }
  }
}
