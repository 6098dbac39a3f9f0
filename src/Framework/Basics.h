#pragma once
// What everything else can't do without: a way to end, the game's files and the texts that players read.

#include "Data/TextDeal.h"
#include "Framework/Logs.h"
#include "Support/Settings.h"

#include <atomic>
#include <functional>

struct Basics {
    Basics(const Machine& machine, const Settings& settings, XLog& log);

    // When the client has ended: tells the player in one box what it couldn't go on with, if there was such.
    void TellErrors(const Machine& machine, const Settings& settings);

    std::atomic<bool> closeRequested = false; // the main loop ends the game in an orderly way
    std::atomic<bool> quitRequested = false;  // the main loop ends at once
    std::function<void()> stopLoading = [] {};
    ClientExit exit;
    DataFolder folder;
    TextDeal messages; // a missing file has been reported
};

std::string WhatWasThrown(); // where an exception has been caught
