using Vantorial.Engine;

namespace QV;

/// <summary>The content of a popup that ends a battle against another player.</summary>
public abstract class BattleResultsPopup : Component
{
    [Set] public required DarkenButton ContinueButton { get; init; }

    // "Defeated +3 heroes"

    [Set] public required Label LeftParamText { get; init; }
    [Set] public required Label KillCountText { get; init; }
    [Set] public required Label RightParamText { get; init; }

    /// <summary>Says nothing of none.</summary>
    public void ShowKillCount(int kills)
    {
        LeftParamText.Object.Active = KillCountText.Object.Active = RightParamText.Object.Active = kills > 0;
        KillCountText.Text = Util.Format("+{0:N0}", kills);
    }
}
