package com.morvel.pay.android.ndk;

/** Reports purchases to the game. */
public class VJPayPlatformSupport {
    public static native void OnPurchaseNotify(Object result);
}
