#pragma once
#include <any>
#include <map>
#include <type_traits>

#include "engine/core/Event.h"
#include "game/Match3Core/runtime/ElementType.h"

namespace Match3Core {

class Board;
enum class DialogType : int;

/// The view moves on to another area of a board, or to another board.
struct MoveAreaInfo {
    Board* board = nullptr;
    int newAreaIndex = 0;
    static constexpr int current = 9999;
    int oldAreaIndex = current;
};

/// Pieces that were removed, or special pieces that went off.
struct MatchRemoveInfo {
    int matchType = 0;  // the piece's code; -1 for one that just became a special piece
    int matchNum = 1;
};

/// A message's number. Its type says what the message carries.
template <class... Arg> struct MessageId {
    int iMessageType;
};

/// The numbers left out belong to messages that nobody sends or hears.
namespace MessageDispatcherType {
constexpr MessageId<Board&> SwitchElement{1};       // a swap begins, before it is judged
constexpr MessageId<Board&> DoubleClickSuccess{2};  // a special piece was tapped twice, or a booster used
constexpr MessageId<Board&> CreateOneJewel{3}, RemoveOneJewel{4}, JewelArrivalNextArea{5};
constexpr MessageId<bool> PlayerCanPlay{6};
constexpr MessageId<MoveAreaInfo> MoveArea{7}, MoveMap{8};
constexpr MessageId<> GameStart{9}, GameEnd{10};
constexpr MessageId<> PauseGuide{13};
constexpr MessageId<DropType> SelectedDrop{14};
constexpr MessageId<int> DropGuide{18};
constexpr MessageId<> CloseAllDialogs{32};
constexpr MessageId<> ProcessPurchaseSuccess{34};  // coins or boosters were bought
constexpr MessageId<> RefreshAskCD{35};            // the first start of a day
constexpr MessageId<> FullHeart{36};               // the record's lives are all back
constexpr MessageId<DialogType> OpenDlg{37}, RecoverDlg{38};
constexpr MessageId<MatchRemoveInfo> MatchTrigger{100}, BombTrigger{101};
}  // namespace MessageDispatcherType

template <class... Arg> using MessageHandler = engine::Delegate<Arg...>;

/// What the board and its screens tell everybody, at once and in the order in which they registered. It outlives
/// levels; handlers end with their owners. One that is removed during a send is not called in it.
class MessageDispatcher {
    template <class T> using Given = std::type_identity_t<T>;  // by the message, not by what the caller writes

public:
    /// The handler is an owner with its method or lambda, or a lambda alone. Answers it, for unregistering.
    template <class... Arg, class... Handler>
    static MessageHandler<Arg...> RegisterMessageHandler(MessageId<Arg...> type, Handler... handler) {
        const MessageHandler<Arg...> whole(std::move(handler)...);
        return whole ? Chain(type).Add(whole) : whole;
    }
    template <class... Arg>
    static void UnRegisterMessageHandler(MessageId<Arg...> type, const Given<MessageHandler<Arg...>>& handler) {
        if (Exists()) Chain(type).Remove(handler);
    }
    /// All handlers of that owner.
    template <class... Arg> static void UnRegisterMessageHandler(MessageId<Arg...> type, const void* owner) {
        if (Exists()) Chain(type).RemoveAll(owner);
    }
    template <class... Arg> static void SendMessage(MessageId<Arg...> type, Given<Arg>... arg) { Chain(type)(arg...); }

    // --- the game itself calls none of these ---
    template <class... Arg> static size_t CountHandlers(MessageId<Arg...> type) { return Chain(type).Count(); }

private:
    static bool Exists();  // not while the game ends
    static std::any& Entry(int iMessageType);
    template <class... Arg> static engine::Event<Arg...>& Chain(MessageId<Arg...> type) {
        std::any& entry = Entry(type.iMessageType);
        if (!entry.has_value()) entry.emplace<engine::Event<Arg...>>();
        return std::any_cast<engine::Event<Arg...>&>(entry);
    }

    std::map<int, std::any> m_HandlerMap;
};

}  // namespace Match3Core
