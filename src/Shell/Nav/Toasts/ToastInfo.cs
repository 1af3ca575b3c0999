using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A message that slides down from the upper edge, stays for a while and goes by itself. This one has a picture, a title
/// and a text; others look as their class says.
/// </summary>
public class ToastInfo
{
    /// <summary>By which it can be held or dismissed later.</summary>
    public string Guid { get; init; } = System.Guid.NewGuid().ToString();

    /// <summary>Of the configuration's assets, unless <see cref="Sprite"/> is there already.</summary>
    public string? SpriteAssetId { get; init; }

    public Picture? Sprite { get; set; }
    public string? Title { get; init; }
    public string? Body { get; init; }

    /// <summary>Called with <see cref="TouchParam"/> when the player taps it.</summary>
    public Action<object?>? TouchCallback { get; init; }

    public object? TouchParam { get; init; }

    /// <summary>It waits while one of these is on show.</summary>
    public IReadOnlyList<Scene> ExcludeScenes { get; init; } = [];

    /// <summary>If there are any, it waits for one of them.</summary>
    public IReadOnlyList<Scene> ShowScenes { get; init; } = [];

    /// <summary>It is not to be shown, or not any longer.</summary>
    public bool Skip { get; set; }

    /// <summary>Of a hint that the configuration words; empty for all others.</summary>
    public string ConfigToastId { get; init; } = "";

    /// <summary>Keeps it there when its time is up, for a control of its own that is busy.</summary>
    public bool HoldOnScreen { get; set; }

    /// <summary>Asked before it shows: true if nobody needs it any more.</summary>
    public Func<object?, bool>? ShouldDiscardCallback { get; init; }

    public object? ShouldDiscardContext { get; init; }

    /// <summary>Run once when it is done with, seen or not. The next one waits for that.</summary>
    public Func<object?, IEnumerator>? ViewedCallback { get; set; }

    public object? ViewedContext { get; init; }

    /// <summary>Only one of these waits at a time; others are dropped.</summary>
    public virtual bool IsCustom => false;
}
