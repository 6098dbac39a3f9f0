#pragma once
// What only some features know, so that any code can ask for it.
//
//     Answer<bool()> gambles;                                // Questions.h lists those that many ask
//     m_hook = gambles.Add([this] { return m_stake > 0; });  // a feature answers for as long as it lives
//     if (gambles()) ...                                     // anybody asks
//
// The first answer that says something counts. Without any the result is no, 0 or an empty value.

#include "Places/PlaceList.h"

template <typename Signature>
class Answer;

template <typename Result, typename... Arguments>
class Answer<Result(Arguments...)> {
public:
    Answer() = default;
    Answer(const Answer&) = delete; // a copy would miss the answers that are added later

    using Function = std::function<Result(Arguments...)>;

    [[nodiscard]] Hook Add(Function function) {
        auto hook = std::make_shared<const Function>(std::move(function));
        std::erase_if(m_functions, [](auto& old) { return old.expired(); });
        m_functions.push_back(hook);
        return hook;
    }

    Result operator()(Arguments... arguments) const {
        for (const auto& function : m_functions)
            if (const auto answers = function.lock())
                if (Result answer = (*answers)(arguments...); answer != Result{}) return answer;
        return {};
    }

private:
    std::vector<std::weak_ptr<const Function>> m_functions;
};
