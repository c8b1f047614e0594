/*
 * Runs a game in a forked child process and talks with it over two pipes, one JSON text a line.
 * SwitchOn ends a running process, forks the next and keeps the parent's ends of the pipes; Do
 * writes an order and Listen waits for its answer. Wait reaps the process, closes both pipes and
 * sets `process` to 0, which is what IsOn looks at.
 */
#include "support/phone.h"

#include "engine/core/iso_date.h"
#include "foundation/extensions/date_text.h"

#include <csignal>
#include <cstring>

#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

namespace program::ledger {
namespace {

namespace fs = std::filesystem;

// Decides what is deleted as well as what is copied, so the link to the servers and the log
// outlast a Restore.
bool IsInBackup(const fs::path& file) {
    const std::string name = file.filename();
    return name != "backend" && name != "log.txt" && !name.starts_with("phone");
}

void CopyBackup(const fs::path& from, const fs::path& to) {
    // Emptied first: fs::copy without an overwrite option throws on a file that exists, and what
    // `from` lacks would stay.
    for (const auto& file : fs::directory_iterator(to))
        if (IsInBackup(file)) fs::remove_all(file);
    for (const auto& file : fs::directory_iterator(from)) {
        if (IsInBackup(file)) fs::copy(file, to / file.path().filename(), fs::copy_options::recursive);
    }
}

void Check(bool isDone, const char* what) {
    if (!isDone) throw std::runtime_error(std::string("the phone's process: ") + what);
}

}  // namespace

Phone::Phone(std::string name, fs::path data, const fs::path& servers)
    : name(std::move(name)), data(std::move(data)) {
    fs::create_directories(this->data);
    fs::create_directories(servers);
    fs::create_directory_symlink(servers, this->data / "backend");
}

void Phone::SwitchOn(engine::Moment date, int seed, int cleared, const std::vector<std::string>& settings,
                     const Json& markers) {
    Kill();
    now = date;
    std::vector<std::string> arguments{"--log",
                                       "--data",
                                       data.string(),
                                       "--seed",
                                       std::to_string(seed),
                                       "--zone",
                                       "UTC",
                                       "--date",
                                       foundation::ToText(now.ToUtc(), "yyyy-MM-dd'T'HH:mm:ss")};
    arguments.insert(arguments.end(), settings.begin(), settings.end());
    // Without preferences the phone counts as new, also after a Restore that brought none;
    // otherwise `cleared` has no effect.
    if (!fs::exists(data / "preferences"))
        arguments.insert(arguments.end(), {"--cleared", std::to_string(cleared), "--road", "Player"});

    int toPhone[2], fromPhone[2];
    Check(pipe2(toPhone, O_CLOEXEC) == 0 && pipe2(fromPhone, O_CLOEXEC) == 0, "no pipe");
    process = fork();
    Check(process >= 0, "no fork");
    // Appending keeps the log of earlier runs. LiveInPhone doesn't return, so the child stays out
    // of the parent's lines below.
    if (process == 0) {
        const int log = open((data / "log.txt").c_str(), O_WRONLY | O_CREAT | O_APPEND, 0644);
        dup2(log, STDERR_FILENO);
        dup2(log, STDOUT_FILENO);
        LiveInPhone(toPhone[0], fromPhone[1], arguments, markers);
    }
    close(toPhone[0]);
    // With this copy left open, read would block for good after the child's death instead of
    // returning 0.
    close(fromPhone[1]);
    orders = toPhone[1];
    answers = fromPhone[0];
}

Json Phone::Do(Json order) {
    if (!IsOn()) return {{"off", "it was off"}};
    // dump() escapes line breaks within strings, so the newline ends exactly one order.
    const std::string line = order.dump() + "\n";
    if (write(orders, line.data(), line.size()) != static_cast<ssize_t>(line.size())) return SeeEnd();
    const Json sight = Listen();
    if (sight.contains("time")) now = engine::ParseIso8601(sight["time"].get<std::string>()).value();
    return sight;
}

Json Phone::Listen() {
    std::string line;
    for (char letter; read(answers, &letter, 1) == 1 && letter != '\n';)
        line += letter;
    if (line.empty()) return SeeEnd();
    Json sight = Json::parse(line);
    if (sight.contains("off")) Wait();
    return sight;
}

Json Phone::SeeEnd() {
    const int end = Wait();
    // Being killed by SIGKILL counts as a plain end. An exit with 3 is a crash, told as "exit code
    // 3".
    if (end == 0 || (WIFSIGNALED(end) && WTERMSIG(end) == SIGKILL)) return {{"off", "it has ended"}};
    return {{"off", "it has crashed"},
            {"crash", WIFSIGNALED(end) ? std::string(strsignal(WTERMSIG(end)))
                                       : "exit code " + std::to_string(WEXITSTATUS(end))}};
}

void Phone::Kill() {
    // With `process` at 0, kill() would signal the caller's whole process group.
    if (!IsOn()) return;
    kill(process, SIGKILL);
    Wait();
}

void Phone::KeepBackup(const fs::path& folder) const {
    fs::create_directories(folder);
    CopyBackup(data, folder);
}

void Phone::Restore(const fs::path& folder, Keys keys) {
    CopyBackup(folder, data);
    if (keys == Keys::With) return;
    for (const auto& file : fs::directory_iterator(data))
        if (file.path().filename().string().starts_with("secret_key")) fs::remove(file);
}

// To be called once for a process: it blocks until that has ended, and closes descriptors whose
// numbers may be reused.
int Phone::Wait() {
    int end = 0;
    waitpid(process, &end, 0);
    close(orders);
    close(answers);
    process = 0;
    return end;
}

}  // namespace program::ledger
