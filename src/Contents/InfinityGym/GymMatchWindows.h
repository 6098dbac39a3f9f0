#pragma once
// The windows of a match in the infinity gym: its figures while it runs, and the result.

#include "InfinityGym/InfinityGym.h"

class CInfinityGymUIPlay final : public window {
public:
    static constexpr int Id = WindowId::CInfinityGymUIPlay;

    CInfinityGymUIPlay(Ui& ui, InfinityGym& gym);

private:
    void OnOpen(int) override;
    void OnClose() override;

    Hook m_held; // disables other windows during the match
};

class CInfinityGymUIEnd final : public window {
public:
    static constexpr int Id = WindowId::CInfinityGymUIEnd;

    CInfinityGymUIEnd(Ui& ui, const InfinityGym& gym);
};
