package com.tindle.sdk.ndk;

/** Reports results to the game. */
public class VJPlatformSupport {
    public static native void OnLoginNotify(Object result);
    public static native void OnShareNotify(Object result);
    public static native void OnShareCallback(Object result);
    public static native void OnFacebookInfoNotify(Object result);
    public static native void OnFeedbackNotify(Object result);
    public static native void OnWakeupNotify(Object result);
}
