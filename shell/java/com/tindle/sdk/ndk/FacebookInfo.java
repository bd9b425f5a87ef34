package com.tindle.sdk.ndk;

public class FacebookInfo {
    public int flag;
    public String userId;
    public String userName;
    public String name;
}
