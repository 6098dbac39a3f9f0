#pragma once
// What everything else needs: a way to end the client, the game's files, and its texts.

#include "Data/TextDeal.h"
#include "Framework/Logs.h"
#include "Support/Settings.h"

#include <atomic>
#include <functional>

struct Basics {
    Basics(const Machine& machine, const Settings& settings, XLog& log);

    // After the client has ended, shows all errors that have ended it in one box.
    void TellErrors(const Machine& machine, const Settings& settings);

    std::atomic<bool> closeRequested = false; // the main loop ends the game normally
    std::atomic<bool> quitRequested = false;  // the main loop ends at once
    std::function<void()> stopLoading = [] {};
    ClientExit exit;
    DataFolder folder;
    TextDeal messages; // a missing file has already been reported
};

std::string WhatWasThrown(); // call it in a catch block
