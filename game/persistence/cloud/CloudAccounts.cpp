/*
 * Keeps the sign-in state of the Google and Apple accounts, of which at most one is signed in at a
 * time. A provider yields a token, the cloud turns it into an account id, Enter records that id,
 * and Load starts comparing the account's copy with the local records. Google reaches Load through
 * a login event, Apple calls it directly. The player's answer comes later: OnUpdate polls
 * CloudSave through TellOutcome until the copy is ready or out of reach. What has to outlast a run
 * is in the preferences, the rest in the two Account objects.
 */
#include "game/persistence/cloud/CloudAccounts.h"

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
constexpr double kRetrySeconds = 60;

Services& Outside() { return *Application::Current().services; }
Preferences& Stored() { return Application::Current().storage->preferences; }

/// One provider of accounts.
struct Account {
    std::string provider, _userdataRef, setting;
    std::unique_ptr<SignIn> Services::* service;
    bool signedIn = false;
    bool signingIn = false;
    bool owesResult = false;  // the player has asked, and not heard yet
    double retryAt = 0;       // real time; 0 for never

    SignIn& Provider() const { return *(Outside().*service); }
    // Survives a restart, unlike `signedIn`: a remembered account may still have to sign in during
    // this run.
    bool IsRemembered() const { return !Stored().GetString(setting).empty(); }
    std::string Folder() const { return _userdataRef + "/" + Stored().GetString(kAccountId); }
    bool HasFolder() const { return signedIn && !Stored().GetString(kAccountId).empty(); }
    /// The cloud still knows the player from an earlier run.
    static bool IsKnown() {
        return !Outside().cloud->UserId().empty() && Outside().cloud->UserId() == Stored().GetString(kAccountId);
    }

    bool BeginAsking();
    void LogIn(const std::string& token, const std::string& nonce, std::function<void()> entered);
    void Enter(const std::string& accountId);
    void Fail();
    void Leave();
    void Load();
    void OnLogin(LoginEventArg&) { CloudSaveGoogle::LoadAllUserdataFromCloud(); }
    void TellOutcome();
};

struct Accounts {
    Account google{"google", "userdataGoogle", "GoogleToken", &Services::google};
    Account apple{"apple", "userdataApple", "AppleToken", &Services::apple};
};

Account& Google() { return Single<Accounts>()->google; }
Account& Apple() { return Single<Accounts>()->apple; }

void Tell(bool result) { GameModule::Event->Fire(LoginResultEventArgs::Create(result)); }

/// False when there is nothing to ask. A sign-in that is under way answers for this one.
bool Account::BeginAsking() {
    if (signedIn) return false;
    // Set even if a silent sign-in is already under way, so that one now reports its outcome to
    // the player too.
    owesResult = true;
    return !std::exchange(signingIn, true);
}

void Account::LogIn(const std::string& token, const std::string& nonce, std::function<void()> entered) {
    // The provider gave no token, so there is nothing to show the cloud.
    if (token.empty()) return Fail();
    Outside().cloud->LogIn(provider, token, nonce, [this, entered](const std::string& id) {
        if (id.empty()) return Fail();
        // Must come before `entered`, which leads to Load: that needs `signedIn` and the stored
        // account id to find the folder.
        Enter(id);
        entered();
    });
}

void Account::Enter(const std::string& accountId) {
    // The records follow one account at a time.
    Account& other = this == &Google() ? Apple() : Google();
    other.signedIn = other.signingIn = false;
    // Otherwise both providers would count as remembered in the next run.
    Stored().Remove(other.setting);
    CloudSave::instance()->End();

    // `signingIn` stays as it is here; Load clears it.
    signedIn = true;
    retryAt = other.retryAt = 0;
    Stored().SetString(setting, kRemembered);
    Stored().SetString(kAccountId, accountId);
}

void Account::Fail() {
    signingIn = false;
    // The setting is written only by a successful login, so a first attempt that fails is not
    // repeated. A failure at 100 seconds sets the next try for 160.
    if (IsRemembered()) retryAt = Time::RealNow() + kRetrySeconds;
    // Taken and cleared in one step, so each request is answered once; a silent attempt that
    // nobody asked about fails without a word.
    if (std::exchange(owesResult, false)) Tell(false);
}

void Account::Load() {
    signingIn = false;
    if (HasFolder()) CloudSave::instance()->LoadAllUserdata(Folder());
}

// Drops the stored setting and account id as well as the state of this run, so the next start does
// not sign in again by itself.
void Account::Leave() {
    Provider().SignOut();
    Outside().cloud->LogOut();
    Stored().Remove(setting);
    Stored().Remove(kAccountId);
    signedIn = signingIn = owesResult = false;
    retryAt = 0;
    CloudSave::instance()->End();
}

void Account::TellOutcome() {
    const CloudSave::State state = CloudSave::instance()->GetState();
    const bool isReached = state == CloudSave::State::Ready;
    // In any other state the answer stays owed and is looked at again in the next frame. The test
    // of `signedIn` keeps one provider's request from being answered by the state of the other's
    // records.
    if (!owesResult || !signedIn || !(isReached || state == CloudSave::State::Unreachable)) return;
    owesResult = false;
    if (!isReached) Leave();  // nothing would be kept safe
    Tell(isReached);
}
}  // namespace

// --- Google ---

void CloudSaveGoogle::OnInit() {
    GameModule::Event->Subscribe(&Google(), &Account::OnLogin);
    OnGoogleSignInSilently();
}

bool CloudSaveGoogle::SignedIn() { return Google().signedIn; }

void CloudSaveGoogle::OnGoogleSignIn() {
    GameModule::Event->Subscribe(&Google(), &Account::OnLogin);  // the player may be quicker than the cloud's start
    if (Google().BeginAsking())
        Google().Provider().Ask("", [](const SignInResult& result) { AccountLogin(result.token); });
}

void CloudSaveGoogle::OnGoogleSignInSilently() {
    if (!Google().IsRemembered() || SignedIn()) return;
    // Holds OnUpdate back from another try while this one runs.
    Google().signingIn = true;
    // If the cloud still has the same user as the stored id, no new token is needed and the
    // account is entered at once. Otherwise the provider is asked to resume and the login takes
    // the full path.
    if (!Account::IsKnown())
        return Google().Provider().Resume([](const SignInResult& result) { AccountLogin(result.token); });
    Google().Enter(Outside().cloud->UserId());
    GameModule::Event->Fire(LoginEventArg::Create());
}

void CloudSaveGoogle::AccountLogin(const std::string& idToken) {
    Google().LogIn(idToken, "", [] { GameModule::Event->Fire(LoginEventArg::Create()); });
}

void CloudSaveGoogle::GoogleSignOut() { Google().Leave(); }
void CloudSaveGoogle::LoadAllUserdataFromCloud() { Google().Load(); }

void CloudSaveGoogle::SaveAllUserdataToCloud() {
    if (Google().HasFolder()) CloudSave::instance()->SaveAllUserdata(Google().Folder());
}

// --- Apple ---

void CloudSaveApple::OnInit() {
    // Google goes first if both are remembered, the same choice that ExpectSignIn makes.
    if (IsSupported() && Apple().IsRemembered() && !Google().IsRemembered()) CheckAccountSignIn();
}

bool CloudSaveApple::IsSupported() { return Apple().Provider().IsAvailable(); }
bool CloudSaveApple::SignedIn() { return Apple().signedIn; }

void CloudSaveApple::CheckAccountSignIn() {
    // Takes back the mark from ExpectSignIn, since the early return below ends the attempt without
    // a call to Fail.
    Apple().signingIn = false;
    if (Stored().GetString(kAppleUser).empty() || !Account::IsKnown()) return;
    Apple().Enter(Outside().cloud->UserId());
    LoadAllUserdataFromCloud();
}

void CloudSaveApple::AppleLogin() {
    if (!Apple().BeginAsking()) return;
    const std::string nonce = GenerateRandomString(32);
    // Apple receives only the hash and the cloud later the raw nonce, so the cloud can hash it and
    // match it with the one in the token.
    Apple().Provider().Ask(GenerateSHA256NonceFromRawNonce(nonce),
                           [nonce](const SignInResult& result) { AccountLogin({result.userId, result.token, nonce}); });
}

void CloudSaveApple::AccountLogin(const Credential& credential) {
    // Copies the user id, as the credential may be gone when the cloud answers. It is stored only
    // after a successful login, and CheckAccountSignIn does not go on without it.
    Apple().LogIn(credential.identityToken, credential.rawNonce, [user = credential.user] {
        Stored().SetString(kAppleUser, user);
        LoadAllUserdataFromCloud();  // nothing may be stored over a copy that was not looked at
    });
}

void CloudSaveApple::AppleSignOut() {
    Apple().Leave();
    Stored().Remove(kAppleUser);
}

void CloudSaveApple::LoadAllUserdataFromCloud() { Apple().Load(); }

void CloudSaveApple::SaveAllUserdataToCloud() {
    if (Apple().HasFolder()) CloudSave::instance()->SaveAllUserdata(Apple().Folder());
}

std::string CloudSaveApple::GenerateRandomString(size_t length) {
    constexpr std::string_view letters = "0123456789ABCDEFGHIJKLMNOPQRSTUVXYZabcdefghijklmnopqrstuvwxyz-._";
    static_assert(letters.size() == 64);
    std::string text = RandomBytes(length);
    // 256 is a multiple of 64, so each letter is equally likely; a byte of 200 gives 200 % 64 = 8,
    // the letter '8'. Without the cast a negative char would lead outside the table.
    for (char& c : text) c = letters[static_cast<uint8_t>(c) % letters.size()];
    return text;
}

std::string CloudSaveApple::GenerateSHA256NonceFromRawNonce(const std::string& input) {
    std::string hash = ToHex(Sha256(input));
    for (char& c : hash) c = static_cast<char>(std::tolower(c));
    return hash;
}

// --- both ---

void CloudAccounts::ExpectSignIn() {
    // Overwrites a token left by an earlier build. An empty setting is left alone, or it would
    // begin to count as remembered.
    for (Account* account : {&Google(), &Apple()})
        if (account->IsRemembered()) Stored().SetString(account->setting, kRemembered);
    // At most one provider is marked, with Google before Apple. An Apple login that this device
    // does not support is not waited for.
    Google().signingIn = Google().IsRemembered();
    Apple().signingIn = !Google().signingIn && Apple().IsRemembered() && CloudSaveApple::IsSupported();
}

void CloudAccounts::SaveAllUserdataToCloud() {
    if (!Single<Accounts>()) return;  // the game ends, and nobody has signed in
    // Both can be called without asking which is in use, as only the signed-in account has a
    // folder.
    CloudSaveGoogle::SaveAllUserdataToCloud();
    CloudSaveApple::SaveAllUserdataToCloud();
}

void CloudAccounts::OnUpdate() {
    Google().TellOutcome();
    Apple().TellOutcome();
    // Only Google is tried again here. The wait is over once real time reaches `retryAt`, unless
    // an attempt is already running.
    if (Google().retryAt == 0 || Google().signingIn || Time::RealNow() < Google().retryAt) return;
    // Cleared first, so one failure leads to one new try; if that fails too, Fail sets the next
    // time.
    Google().retryAt = 0;
    CloudSaveGoogle::OnGoogleSignInSilently();
}
