#pragma once

#include "ui/popup/popup_curtain_holder.h"
#include "ui/popup/popup_handler.h"

#include <string>

namespace engine {
class LayoutRect;
}

namespace ui {

// What nearly every popup derives from; its template builds on "BasePopup" (docs/screens.md). It lies above
// the popups that are open, sounds when it comes and goes, closes by the back key, its curtain and its close
// button, and notes when it was shown. An override of OnWillEnter, OnDidEnter, OnWillLeave or Describe calls
// this one.
class BasePopupHandler : public PopupHandler, public ICurtainClickListener {
public:
    static constexpr int BaseSortingOrder = -5000;

    // For what is to lie just above the popup. None where it has none.
    engine::Canvas* DrawRoot();
    engine::SortingGroup* SortGroup();
    engine::LayoutRect* DrawRootRect();

    void OnWillEnter(const AnyValue& param) override;
    void OnDidEnter(const AnyValue& param) override;
    void OnWillLeave() override;
    void OnEscape() override { CloseIfItMay(); }
    void OnClickCurtain() override { CloseIfItMay(); }
    virtual void OnClickClose();

    // What those three close it with.
    virtual AnyValue DefaultCloseParam() const { return {}; }
    // For derived families of popups; nothing here reads them.
    virtual bool HandleClickOutside() const { return true; }
    virtual bool UseBlocker() const { return false; }

    // By the name that the popup's class gives the constructor.
    static bool DidShowToday(const std::string& popupName);
    static bool DidShowThisWeek(const std::string& popupName);
    static bool HaveEverSeen(const std::string& popupName);
    static void SetHaveEverSeen(const std::string& popupName, bool value);
    // Only in a testers' build.
    static void DeleteShowPopupHistory(const std::string& popupName);

    void Describe(engine::Fields& fields) override;

protected:
    // The name is part of what is stored on the players' phones: it stays when the class is renamed.
    explicit BasePopupHandler(std::string className) : className(std::move(className)) {}

    virtual bool AutoSetSortingOrder() const { return true; }
    virtual bool IsPlayPopupInSFX() const { return true; }
    virtual bool IsPlayPopupOutSFX() const { return true; }
    virtual std::string PopupInSFX() const { return "popup_in"; }
    virtual std::string PopupOutSFX() const { return "popup_out"; }
    // It is on top, and nothing is locked.
    virtual bool CanEscape() const;

    static std::string GetShowCheckKey(const std::string& popupName);
    static std::string GetLifetimeShowCheckKey(const std::string& popupName);

private:
    void SetOrderByCount();
    void CloseIfItMay();

    const std::string className;
    engine::Handle<engine::Canvas> drawRoot;
    engine::Handle<engine::SortingGroup> sortGroup;
};

}  // namespace ui
