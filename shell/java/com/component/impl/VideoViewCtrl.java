package com.component.impl;

import desktop.Surroundings;

/** Shows no movies: each one ends at once. */
public class VideoViewCtrl {
    private static final VideoViewCtrl instance = new VideoViewCtrl();

    public static VideoViewCtrl getInstance() {
        return instance;
    }

    public void play(String path, boolean flag) {
        Surroundings.log("movie " + path);
    }

    public void setSkipable(boolean skippable) {
        Surroundings.log("movie skippable " + skippable);
    }

    public boolean finished() {
        return true;
    }
}
