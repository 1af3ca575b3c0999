using QV.Config;

namespace QV;

/// <summary>A prompt with configured texts.</summary>
public sealed class UserPromptModalModel(UserPrompt promptConfig) : SceneModel
{
    public UserPrompt PromptConfig => promptConfig;

    public override Scene Scene => Scene.UserPromptModal;
    public override bool IsModal => true;
}
