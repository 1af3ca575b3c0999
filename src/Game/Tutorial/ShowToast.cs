using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows a configured toast when its object is enabled. Tutorials use it, and continue when the player has seen the
/// toast.
/// </summary>
public sealed class ShowToast : Component
{
    [Set] public string ToastId { get; set; } = "";

    /// <summary>If false, only <see cref="Pop"/> shows it.</summary>
    [Set(Name = "onEnable")] public bool PopsWhenEnabled { get; set; } = true;

    public void Pop()
    {
        if (ConfigManager.Data.Toasts.ContainsKey(ToastId)) ChromeManager.Instance.Chrome.QueueConfigToast(ToastId);
        else World.Log.Warning($"Config did not contain Toast:{ToastId}");
    }

    protected override void OnEnabled()
    {
        if (PopsWhenEnabled) Pop();
    }
}
