package com.component.impl;

import desktop.Surroundings;

public class PushHelper {
    public static void pushRegister(String openId, String tags) {
        Surroundings.log("push " + openId + " " + tags);
    }
}
