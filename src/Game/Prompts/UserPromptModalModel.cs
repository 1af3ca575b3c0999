using QV.Config;

namespace QV;

/// <summary>A plea in the words of the configuration.</summary>
public sealed class UserPromptModalModel(UserPrompt promptConfig) : SceneModel
{
    public UserPrompt PromptConfig => promptConfig;

    public override Scene Scene => Scene.UserPromptModal;
    public override bool IsModal => true;
}
