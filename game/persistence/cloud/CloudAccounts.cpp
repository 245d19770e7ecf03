#include "game/persistence/cloud/CloudAccounts.h"

#include "engine/Engine.h"
#include "engine/services/Cloud.h"
#include "engine/services/Services.h"
#include "engine/services/SignIn.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Digest.h"
#include "engine/storage/Encoding.h"
#include "engine/storage/Storage.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/event/GameEvents.h"
#include "game/persistence/cloud/CloudSave.h"

using namespace engine;

namespace {

constexpr std::string_view kAccountId = "CloudAccountId", kAppleUser = "AppleUserId";
constexpr std::string_view kRemembered = "signed in";  // stands where earlier builds kept the token itself

Services& Outside() { return *Application::Current().services; }
Preferences& Stored() { return Application::Current().storage->preferences; }

/// One provider of accounts. Its name in the settings tells whether the player uses it.
struct Account {
    std::string provider, folder, setting;
    std::unique_ptr<SignIn> Services::* service;
    bool takesNonce;
    bool signedIn = false;
    bool signingIn = false;

    SignIn& Provider() const { return *(Outside().*service); }
    bool IsRemembered() const { return !Stored().GetString(setting).empty(); }

    void Ask();
    void Resume();
    void LogIn(const SignInResult& result, const std::string& nonce, bool wasAsked);
    void Enter(const std::string& accountId);
    void Leave();
};

struct Accounts {
    Account google{"google", "userdataGoogle", "GoogleToken", &Services::google, false};
    Account apple{"apple", "userdataApple", "AppleToken", &Services::apple, true};
};
Accounts& TheAccounts() { return *Single<Accounts>(); }

void Tell(bool result) { GameModule::Event->Fire(LoginResultEventArgs::Create(result)); }

std::string RandomNonce() {
    constexpr std::string_view letters = "0123456789ABCDEFGHIJKLMNOPQRSTUVXYZabcdefghijklmnopqrstuvwxyz-._";
    static_assert(letters.size() == 64);
    std::string nonce = RandomBytes(32);
    for (char& c : nonce) c = letters[static_cast<uint8_t>(c) % letters.size()];
    return nonce;
}

std::string HashedNonce(const std::string& nonce) {
    std::string hash = ToHex(Sha256(nonce));
    for (char& c : hash) c = static_cast<char>(std::tolower(c));
    return hash;
}

void Account::Ask() {
    if (signedIn || signingIn) return;
    signingIn = true;
    const std::string nonce = takesNonce ? RandomNonce() : "";
    Provider().Ask(takesNonce ? HashedNonce(nonce) : "",
                   [this, nonce](const SignInResult& result) { LogIn(result, nonce, true); });
}

void Account::Resume() {
    // The cloud may still know the player; otherwise the provider vouches for them once more.
    const std::string known = Outside().cloud->UserId();
    if (!known.empty() && known == Stored().GetString(kAccountId)) return Enter(known);
    Provider().Resume([this](const SignInResult& result) { LogIn(result, "", false); });
}

void Account::LogIn(const SignInResult& result, const std::string& nonce, bool wasAsked) {
    const auto fail = [this, wasAsked] {
        signingIn = false;
        if (wasAsked) Tell(false);
    };
    if (result.outcome != SignInResult::Done) return fail();
    Outside().cloud->LogIn(provider, result.token, nonce,
                           [this, fail, wasAsked, user = result.userId](const std::string& id) {
                               if (id.empty()) return fail();
                               Stored().SetString(setting, kRemembered);
                               if (takesNonce) Stored().SetString(kAppleUser, user);
                               Enter(id);
                               if (wasAsked) Tell(true);
                           });
}

void Account::Enter(const std::string& accountId) {
    TheAccounts().google.signedIn = TheAccounts().apple.signedIn = false;  // the records follow one account at a time
    signedIn = true;
    signingIn = false;
    Stored().SetString(kAccountId, accountId);
    CloudSave::instance()->Begin(folder + "/" + accountId);
    GameModule::Event->Fire(LoginEventArg::Create());
}

void Account::Leave() {
    Provider().SignOut();
    Outside().cloud->LogOut();
    for (std::string_view name : {std::string_view(setting), kAccountId}) Stored().Remove(name);
    if (takesNonce) Stored().Remove(kAppleUser);
    signedIn = false;
    CloudSave::instance()->End();
}

}  // namespace

bool CloudSaveGoogle::SignedIn() { return TheAccounts().google.signedIn; }
void CloudSaveGoogle::OnGoogleSignIn() { TheAccounts().google.Ask(); }
void CloudSaveGoogle::GoogleSignOut() { TheAccounts().google.Leave(); }
bool CloudSaveApple::SignedIn() { return TheAccounts().apple.signedIn; }
void CloudSaveApple::AppleLogin() { TheAccounts().apple.Ask(); }
void CloudSaveApple::AppleSignOut() { TheAccounts().apple.Leave(); }

void CloudAccounts::OnInit() {
    Accounts& accounts = TheAccounts();
    for (const Account* account : {&accounts.google, &accounts.apple}) {
        if (account->IsRemembered()) Stored().SetString(account->setting, kRemembered);
    }
    Account* last = accounts.google.IsRemembered()                                             ? &accounts.google
                    : accounts.apple.IsRemembered() && accounts.apple.Provider().IsAvailable() ? &accounts.apple
                                                                                               : nullptr;
    if (last) last->signingIn = true;
    Outside().cloud->Prepare([last](bool) {
        if (last) last->Resume();
    });
}

bool CloudAccounts::IsSigningIn() { return TheAccounts().google.signingIn || TheAccounts().apple.signingIn; }
