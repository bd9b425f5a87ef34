package com.tindle.sdk.ndk;

public class CallbackFlag {
    public int flag;
    public String desc;
}
