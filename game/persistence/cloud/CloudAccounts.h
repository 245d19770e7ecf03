#pragma once

#include <string>

// Signing in, so that the cloud knows the player. Whoever asked hears the outcome as a LoginResultEventArgs, once the
// account's copy was compared with this device's records and, if it is the newer one, has replaced them. Tokens are
// handed on and never stored: the settings that bear their names only say that the player uses that provider.

class CloudSaveGoogle {
public:
    static void OnInit();
    static bool SignedIn();

    /// Asks the player for an account.
    static void OnGoogleSignIn();
    /// Signs in again whoever did so in an earlier run.
    static void OnGoogleSignInSilently();
    /// Logs in at the cloud with what the provider vouches for.
    static void AccountLogin(const std::string& idToken);
    static void GoogleSignOut();

    // Both do nothing unless this provider's account is signed in.
    static void LoadAllUserdataFromCloud();
    static void SaveAllUserdataToCloud();
};

class CloudSaveApple {
public:
    struct Credential {
        std::string user, identityToken, rawNonce;
    };

    static void OnInit();
    static bool IsSupported();  // on this device
    static bool SignedIn();

    static void AppleLogin();
    /// Goes on with the login of an earlier run, if the cloud still knows it.
    static void CheckAccountSignIn();
    static void AccountLogin(const Credential& credential);
    static void AppleSignOut();

    static void LoadAllUserdataFromCloud();
    static void SaveAllUserdataToCloud();

    static std::string GenerateRandomString(size_t length);
    static std::string GenerateSHA256NonceFromRawNonce(const std::string& input);
};

/// Both of them.
class CloudAccounts {
public:
    /// The run begins: whoever was signed in before counts as signing in until that has succeeded or failed.
    static void ExpectSignIn();
    static void SaveAllUserdataToCloud();
    /// Once a frame: tells the outcome of a sign-in, and tries again one of an earlier run that could not be reached.
    static void OnUpdate();
};
