#pragma once
// Keeps one value of each type, made when it is first asked for, from whatever is handed in. So what the
// servers remember of a subject is declared in the one file that needs it, and lasts as long as the player,
// character or account to whom it belongs:
//
//     struct Purse { std::uint64_t gold = 500; };
//     player.character->Its<Purse>().gold -= price;

#include <map>
#include <memory>
#include <typeindex>
#include <utility>

class Owner {
public:
    template <typename T, typename... From>
    T& Its(From&&... from) {
        auto& kept = m_kept[typeid(T)];
        if (!kept) kept = std::make_shared<T>(std::forward<From>(from)...);
        return *static_cast<T*>(kept.get());
    }

private:
    std::map<std::type_index, std::shared_ptr<void>> m_kept;
};
