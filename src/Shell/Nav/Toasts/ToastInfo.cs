using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A message that slides in from the upper edge and closes by itself. This class has a picture, a title and a text;
/// derived classes show other content.
/// </summary>
public class ToastInfo
{
    /// <summary>Identifies the toast for holding or dismissing it.</summary>
    public string Guid { get; init; } = System.Guid.NewGuid().ToString();

    /// <summary>The id of the picture in the configuration. Ignored if <see cref="Sprite"/> is set.</summary>
    public string? SpriteAssetId { get; init; }

    public Picture? Sprite { get; set; }
    public string? Title { get; init; }
    public string? Body { get; init; }

    /// <summary>Called with <see cref="TouchParam"/> when the player taps it.</summary>
    public Action<object?>? TouchCallback { get; init; }

    public object? TouchParam { get; init; }

    /// <summary>The toast waits while one of these screens is visible.</summary>
    public IReadOnlyList<Scene> ExcludeScenes { get; init; } = [];

    /// <summary>If not empty, the toast waits until one of these screens is visible.</summary>
    public IReadOnlyList<Scene> ShowScenes { get; init; } = [];

    /// <summary>Whether the toast was cancelled.</summary>
    public bool Skip { get; set; }

    /// <summary>The id of the toast in the configuration; empty for all others.</summary>
    public string ConfigToastId { get; init; } = "";

    /// <summary>Keeps the toast visible after its time has passed, while one of its controls is busy.</summary>
    public bool HoldOnScreen { get; set; }

    /// <summary>Called before the toast is shown. Returns true if it is no longer needed.</summary>
    public Func<object?, bool>? ShouldDiscardCallback { get; init; }

    public object? ShouldDiscardContext { get; init; }

    /// <summary>
    /// Runs once when the toast is finished, whether it was shown or not. The next toast waits for it.
    /// </summary>
    public Func<object?, IEnumerator>? ViewedCallback { get; set; }

    public object? ViewedContext { get; init; }

    /// <summary>Whether only one toast of this kind can be queued. Further ones are dropped.</summary>
    public virtual bool IsCustom => false;
}
