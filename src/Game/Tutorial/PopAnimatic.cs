using Vantorial.Engine;

namespace QV;

/// <summary>Opens a story in pictures when its object is enabled.</summary>
public sealed class PopAnimatic : Component
{
    [Set] public string AnimaticGroupId { get; set; } = "";

    /// <summary>If false, only <see cref="Pop"/> opens it.</summary>
    [Set(Name = "onEnable")] public bool PopsWhenEnabled { get; set; } = true;

    public void Pop()
    {
        if (ConfigManager.Data.TutorialAnimaticGroups.ContainsKey(AnimaticGroupId))
            ModalManager.Instance.PushModal(new TutorialAnimaticModalModel { AnimaticGroupID = AnimaticGroupId });
        else World.Log.Warning($"Config did not contain TutorialAnimatic:{AnimaticGroupId}");
    }

    protected override void OnEnabled()
    {
        if (PopsWhenEnabled) Pop();
    }
}
