package com.component.impl;

public class ApkInfo {
    public static int getSourceId() {
        return 2000; // not from a shop
    }
}
