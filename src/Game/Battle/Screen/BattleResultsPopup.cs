using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The content of a popup that ends a battle against another player: which of the opponent's heroes were defeated.</summary>
public abstract class BattleResultsPopup : Component, IStaticLocalizer
{
    private static readonly LocalizedString HERO = LocalizedString.CreateString("hero"), HEROES = LocalizedString.CreateString("heroes"),
        BATTLE_DEFEATED = LocalizedString.Create("BATTLE_DEFEATED", "Defeated");

    [Set] public required DarkenButton ContinueButton { get; init; }

    /// <summary>One for each hero that an opponent can have.</summary>
    [Set] public required OpponentPortrait[] Opponents { get; init; }

    // "Defeated +3 heroes"

    [Set] public required Label LeftParamText { get; init; }
    [Set] public required Label KillCountText { get; init; }
    [Set] public required Label RightParamText { get; init; }

    /// <summary>Shows the number of defeated heroes, unless it is 0.</summary>
    public void ShowKillCount(int kills)
    {
        LeftParamText.Object.Active = KillCountText.Object.Active = RightParamText.Object.Active = kills > 0;
        KillCountText.Text = Util.Format("+{0:N0}", kills);
        LeftParamText.Text = $"{BATTLE_DEFEATED}";
        RightParamText.Text = $"{(kills == 1 ? HERO : HEROES)}";
    }

    /// <param name="heroes">Null for an empty slot.</param>
    /// <param name="before">The heroes that were defeated before this battle.</param>
    protected void ShowOpponents(IReadOnlyList<Profile.Hero?> heroes, IReadOnlyList<bool> killed, IReadOnlyList<bool> before)
    {
        for (var i = 0; i < Opponents.Length; i++) Opponents[i].Setup(heroes.ElementAtOrDefault(i), killed.ElementAtOrDefault(i), before.ElementAtOrDefault(i));
    }
}
