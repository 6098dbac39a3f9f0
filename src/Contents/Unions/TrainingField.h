#pragma once
// The windows at the training halls: exercises and rooms.

#include "Interface/Window.h"

class Training;

class TrainingField final : public window {
public:
    static constexpr int Id = WindowId::TrainingField;

    TrainingField(Ui& ui, Training& training);

private:
    void AddExercise();
    void AddHalls();
    void AddRoom();
    void OnOpen(int) override { m_ui.windows.close_all_windows(0, Id); }

    Training& m_training;
};
