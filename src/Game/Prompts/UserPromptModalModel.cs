using QV.Config;

namespace QV;

/// <summary>A prompt with a configured layout, picture and texts.</summary>
public sealed class UserPromptModalModel(Config.UserPrompt promptConfig) : SceneModel
{
    public Config.UserPrompt PromptConfig => promptConfig;

    public override Scene Scene => Scene.UserPromptModal;
    public override bool IsModal => true;

    /// <summary>Whether the prompt exists, and the player could do what it asks for. Logs the reason if not.</summary>
    public static bool ClientCanShowPromptId(string promptId)
    {
        var log = Vantorial.Engine.World.Current.Log;
        if (!ConfigManager.Data.UserPrompts.TryGetValue(promptId, out var prompt))
        {
            log.Warning($"Config did not contain UserPrompt: {promptId}");
            return false;
        }
        var canShow = prompt.PromptType switch
        {
            PromptType.Ratings => UserPromptUtils.Instance.ClientCanShowRatingsPrompt(),
            PromptType.Notifications => UserPromptUtils.Instance.ClientCanShowNotificationsPrompt(),
            _ => true,
        };
        if (!canShow) log.Warning($"Client does not support {prompt.PromptType} prompt: {promptId}");
        return canShow;
    }
}
