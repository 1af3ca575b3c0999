using Vantorial.Engine;

namespace QV;

/// <summary>
/// The displays beside the board for the stored gems of collapses, in modes that store them. While one is touched, its
/// gems are shown.
/// </summary>
public sealed class StoredGemLamps : Component
{
    /// <summary>The parents of the gems. Touches are detected by the object above each.</summary>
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
