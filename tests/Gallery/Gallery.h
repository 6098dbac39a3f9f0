#pragma once
// One function for each window of the gallery. Show every new kind of control in one of them.

#include "Interface/Window.h"

#include <memory>

std::shared_ptr<window> ButtonsWindow(Ui& ui);
std::shared_ptr<window> ListWindow(Ui& ui);
std::shared_ptr<window> SlotsWindow(Ui& ui);
std::shared_ptr<window> PicturesWindow(Ui& ui);
std::shared_ptr<window> PagesWindow(Ui& ui);
std::shared_ptr<window> DialogsWindow(Ui& ui);
std::shared_ptr<window> TypingWindow(Ui& ui);
