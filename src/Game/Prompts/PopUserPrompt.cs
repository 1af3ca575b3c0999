using Vantorial.Engine;

namespace QV;

/// <summary>Opens a prompt when its object is enabled, for tutorials.</summary>
public sealed class PopUserPrompt : Component
{
    [Set] public string PromptId { get; set; } = "";

    /// <summary>If false, only <see cref="Pop"/> opens it.</summary>
    [Set(Name = "onEnable")] public bool PopsWhenEnabled { get; set; } = true;

    public void Pop()
    {
        if (UserPromptModalModel.ClientCanShowPromptId(PromptId)) UserPromptUtils.Instance.CreateUserPrompt(PromptId);
    }

    protected override void OnEnabled()
    {
        if (PopsWhenEnabled) Pop();
    }
}
