#pragma once

// Signing in, so that the cloud knows the player. The outcome comes as a LoginResultEventArgs.

class CloudSaveGoogle {
public:
    static bool SignedIn();
    /// Asks the player for an account.
    static void OnGoogleSignIn();
    static void GoogleSignOut();
};

class CloudSaveApple {
public:
    static bool SignedIn();
    static void AppleLogin();
    static void AppleSignOut();
};

/// Both of them, from the start of the game on.
class CloudAccounts {
public:
    /// Makes the cloud ready and signs in again whoever was signed in before.
    static void OnInit();
    /// A sign-in from an earlier run has neither succeeded nor failed yet.
    static bool IsSigningIn();
};
