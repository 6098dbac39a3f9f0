#pragma once
// What a match in the infinity gym shows: its figures while it runs, and then whether it was enough.

#include "InfinityGym/InfinityGym.h"

class CInfinityGymUIPlay final : public window {
public:
    static constexpr int Id = WindowId::CInfinityGymUIPlay;

    CInfinityGymUIPlay(Ui& ui, InfinityGym& gym);

private:
    void OnOpen(int) override;
    void OnClose() override;

    Hook m_held; // what he has no time for
};

class CInfinityGymUIEnd final : public window {
public:
    static constexpr int Id = WindowId::CInfinityGymUIEnd;

    CInfinityGymUIEnd(Ui& ui, const InfinityGym& gym);
};
