using Vantorial.Engine;

namespace QV;

/// <summary>
/// The lamps beside the board that keep the gems of collapses, where the game stores them. While a finger rests on one, its
/// gems are shown.
/// </summary>
public sealed class StoredGemLamps : Component
{
    /// <summary>Where the gems are put; a finger touches the object around it.</summary>
    [Set] public SceneObject[] Lamps { get; set; } = [];

    private static BattleView? View => BattleController.Instance.Live()?.BattleView;

    protected override void OnFirstFrame()
    {
        Object.Active = ConfigManager.Data is { Settings.EnableStoredGems: true };
        foreach (var lamp in Lamps)
        {
            if (lamp.GetAbove<TouchInteractiveItemHandler>() is not { } touches) continue;
            touches.PointerDownList.Add(() => View.Live()?.TouchDownStoredIcon(lamp));
            touches.PointerUpList.Add(() => View.Live()?.TouchUpAllStoredIcons());
        }
    }
}
