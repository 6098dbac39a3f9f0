#include "Platform/Programs.h"

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <fcntl.h>
#include <fstream>
#include <linux/close_range.h>
#include <string_view>
#include <sys/wait.h>
#include <unistd.h>

namespace {

// Compiled programs have zeros before their first line end. Shells judge by that, too.
bool IsScript(const std::string& file) {
    std::string line;
    std::getline(std::ifstream{file}, line);
    return line.find('\0') == line.npos;
}

bool Start(std::string program, std::vector<std::string> arguments) {
    std::vector<char*> words{program.data()};
    for (std::string& argument : arguments) words.push_back(argument.data());
    words.push_back(nullptr);

    // execvp hands what the system can't run to a shell: a script without "#!", and a program for Windows, too.
    const auto run = program.find('/') == program.npos || IsScript(program) ? execvp : execv;

    int failure[2]; // the writing end closes by itself when the program starts
    if (pipe2(failure, O_CLOEXEC) != 0) return false;
    const pid_t between = fork();
    if (between == 0) {
        // The program is detached: the client needn't wait for it, and it inherits no sockets or locks.
        setsid();
        const pid_t started = fork();
        if (started > 0) _exit(0);
        if (started == 0) {
            close_range(3, ~0u, CLOSE_RANGE_CLOEXEC);
            std::signal(SIGPIPE, SIG_DFL); // the client ignores it, and the program would, too
            run(words[0], words.data());
        }
        const char failed = 1;
        _exit(static_cast<int>(write(failure[1], &failed, 1)));
    }
    close(failure[1]);
    char failed = between < 0;
    if (between > 0) {
        while (waitpid(between, nullptr, 0) < 0 && errno == EINTR) {
        }
        while (read(failure[0], &failed, 1) < 0 && errno == EINTR) {
        }
    }
    close(failure[0]);
    return !failed;
}

bool IsWebAddress(std::string_view address) {
    constexpr std::string_view allowed = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789"
                                         "-._~:/?#[]@!$&'()*+,;=%";
    return (address.starts_with("http://") || address.starts_with("https://")) &&
           address.find_first_not_of(allowed) == address.npos;
}

} // namespace

bool StartProgram(const std::filesystem::path& program, const std::vector<std::string>& arguments) {
    return Start(std::filesystem::absolute(program), arguments);
}

bool OpenWebPage(const std::string& address) { return IsWebAddress(address) && Start("xdg-open", {address}); }

bool OpenDocument(const std::filesystem::path& file) {
    return Start("xdg-open", {std::filesystem::absolute(file)});
}
