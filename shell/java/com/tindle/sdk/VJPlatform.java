package com.tindle.sdk;

import com.tindle.sdk.ndk.VJMobileGamePlatform;
import desktop.Surroundings;

public class VJPlatform {
    public static void __VJSendLinkToFacebook(String name, String caption, String description, String link, String picture) {
        VJMobileGamePlatform.share(3, "link " + name + "|" + caption + "|" + description + "|" + link + "|" + picture);
    }

    public static void __VJSendLinkToSession(int scene, String a, String b, String c, String d, String e, String f) {
        VJMobileGamePlatform.share(1, "link to " + scene + " " + String.join("|", a, b, c, d, e, f));
    }

    public static boolean __VJIsLoginForPlatformAvailable(int platform) {
        return VJMobileGamePlatform.VJIsPlatformInstalled(platform);
    }

    public static boolean __VJLaunchStore(int platform) {
        Surroundings.log("store " + platform);
        return false;
    }
}
