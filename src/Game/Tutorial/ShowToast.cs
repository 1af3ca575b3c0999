using Vantorial.Engine;

namespace QV;

/// <summary>Raises a toast of the configuration when its object appears. Lessons speak so, and end when the player has seen it.</summary>
public sealed class ShowToast : Component
{
    [Set] public string ToastId { get; set; } = "";

    /// <summary>Off: only <see cref="Pop"/> raises it.</summary>
    [Set(Name = "onEnable")] public bool PopsWhenEnabled { get; set; } = true;

    public void Pop()
    {
        if (ConfigManager.Data.Toasts.ContainsKey(ToastId)) ChromeManager.Instance.Chrome!.QueueConfigToast(ToastId);
        else World.Log.Warning($"Config did not contain Toast:{ToastId}");
    }

    protected override void OnEnabled()
    {
        if (PopsWhenEnabled) Pop();
    }
}
