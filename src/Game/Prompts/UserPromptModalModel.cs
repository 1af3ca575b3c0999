using QV.Config;

namespace QV;

/// <summary>A plea in the words of the configuration.</summary>
public sealed class UserPromptModalModel(UserPrompt promptConfig) : SceneModel
{
    public UserPrompt PromptConfig => promptConfig;

    public override Scene Scene => Scene.UserPromptModal;
    public override BackgroundLayout BackgroundLayout => default;
    public override ChromeLayout ChromeLayout => ChromeLayout.None;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.None;
}
