/*
 * Puts the editor's questions and notices about levels into message boxes. Questions return a
 * task, so a coroutine can await the answer; notices go to PopupUtility and give nothing back.
 */
#include "tools/editor/inspector/level_dialogs.h"

#include "tools/editor/popups/popup_utility.h"

#include <fmt/format.h>

namespace tools::LevelDialogs {

engine::Task<DialogAnswer> AskToSave(std::string file) {
    return PopupUtility::ShowMessageBox(
        {"MODIFIED", "레벨이 변경되었습니다. 저장하시겠습니까?\n" + file, "YES", "NO"});
}

engine::Task<bool> Confirm(std::string question) {
    // Just Ok counts as consent; whatever else the box answers gives false.
    co_return co_await PopupUtility::ShowMessageBox({"CONFIRM", std::move(question), "OK", "CANCEL"}) ==
        DialogAnswer::Ok;
}

void TellOfMissing(const std::filesystem::path& file) {
    PopupUtility::Tell("error", "파일이 존재하지 않습니다. " + file.string());
}

void TellOfDamaged(const std::filesystem::path& file, std::string_view why) {
    PopupUtility::Tell("error", fmt::format("파일 포맷이 올바르지 않습니다. {}\n{}", file.string(), why));
}

void TellOfLeftOut(const std::string& items) {
    PopupUtility::Tell("레벨 경고",
                       "읽을 수 없는 항목은 제외되었습니다. 저장하면 파일에서도 사라집니다.\n" + items);
}

bool TryOrTell(const std::function<void()>& step) {
    try {
        // What the step throws is caught only if it derives from std::exception; anything else
        // passes on to the caller.
        step();
        return true;
    } catch (const std::exception& error) {
        PopupUtility::Tell("error", error.what());
        return false;
    }
}

}  // namespace tools::LevelDialogs
