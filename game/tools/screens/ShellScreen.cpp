#include "game/tools/screens/ShellScreen.h"

#include "game/framework/ui/Links.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(ShellScreen)

void ShellScreen::OnEnable() { QzSoundSystem::Play(SFXType::FlyIn); }
void ShellScreen::Close() { QzMatch3::NavigationManager::instance()->Pop(true); }
void ShellScreen::TermsOfService() { Links::OpenTermsOfUse(); }
void ShellScreen::PrivacyPolicy() { Links::OpenPrivacyPolicy(); }
