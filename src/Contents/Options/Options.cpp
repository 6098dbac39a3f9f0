/*
 * Registers the menu and settings windows and keeps their hooks together.
 */
#include "Options/Options.h"

#include "Options/GameSetting.h"
#include "Options/SystemOption.h"

Options::Options(const GameTools& game)
    : m_hooks{game.ui.windows.Provide<SystemOption>(game), game.ui.windows.Provide<GameSetting>(game)} {}
