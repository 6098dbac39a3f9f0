#pragma once
// Where the password of the storage is typed.

#include "Interface/Window.h"

class StorageLock;

class StoragePassword final : public window {
public:
    static constexpr int Id = WindowId::StoragePassword;

    StoragePassword(Ui& ui, StorageLock& lock);

private:
    void Submit();
    void Empty();
    void OnOpen(int mode) override;
    void OnClose() override;

    StorageLock& m_lock;
};
