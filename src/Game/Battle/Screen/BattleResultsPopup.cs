using Vantorial.Engine;

namespace QV;

/// <summary>The content of a popup that ends a battle against another player: which of the opponent's heroes were defeated.</summary>
public abstract class BattleResultsPopup : Component
{
    [Set] public required DarkenButton ContinueButton { get; init; }

    /// <summary>One for each hero that an opponent can have.</summary>
    [Set] public required OpponentPortrait[] Opponents { get; init; }

    /// <summary>The row with the three texts: "Heroes defeated: +3".</summary>
    [Set] public required SceneObject KillCount { get; init; }

    [Set] public required Label LeftParamText { get; init; }
    [Set] public required Label KillCountText { get; init; }
    [Set] public required Label RightParamText { get; init; }

    /// <summary>Shows the number of defeated heroes, unless it is 0.</summary>
    public void ShowKillCount(int kills)
    {
        KillCount.Active = kills > 0;
        KillCountText.Text = Util.Format("+{0:N0}", kills);
    }

    /// <param name="heroes">Null for an empty slot.</param>
    /// <param name="before">The heroes that were defeated before this battle.</param>
    protected void ShowOpponents(IReadOnlyList<Profile.Hero?> heroes, IReadOnlyList<bool> killed, IReadOnlyList<bool> before)
    {
        for (var i = 0; i < Opponents.Length; i++) Opponents[i].Setup(heroes.ElementAtOrDefault(i), killed.ElementAtOrDefault(i), before.ElementAtOrDefault(i));
    }
}
