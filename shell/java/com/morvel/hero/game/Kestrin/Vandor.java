package com.morvel.hero.game.Kestrin;

import com.tindle.sdk.ndk.VJMobileGamePlatform;
import desktop.Surroundings;

/** The activity: loads the game's library and hears what is to be measured. */
public class Vandor {
    private static final Vandor instance = new Vandor();

    static {
        System.loadLibrary("game");
    }

    public static Vandor getInstance() {
        return instance;
    }

    public static boolean logout() {
        return VJMobileGamePlatform.forgetLogin();
    }

    public void addTrackEvent(String name, String value) {
        Surroundings.log("event " + name + " " + value);
    }

    public void setCurrenyCode(int code) {
        Surroundings.log("currency " + code);
    }

    public void setCustomerUserID(String id) {
        Surroundings.log("customer " + id);
    }
}
