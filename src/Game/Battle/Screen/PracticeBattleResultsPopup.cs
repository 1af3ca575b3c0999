/*
 * Fills the result view of a practice battle: the headline says who won and names the other
 * player, and ShowOpponents receives the heroes with their defeated flags.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Which heroes of the opponent were defeated in a practice battle.</summary>
public sealed class PracticeBattleResultsPopup : BattleResultsPopup, IStaticLocalizer
{
    private static readonly LocalizedString PRACTICEBATTLE_LOSE_FORMAT = LocalizedString.Create("PRACTICEBATTLE_LOSE_FORMAT", "{0} defeated you");
    private static readonly LocalizedString PRACTICEBATTLE_WIN_FORMAT = LocalizedString.Create("PRACTICEBATTLE_WIN_FORMAT", "You defeated {0}");

    [Set] public required Label HeaderText { get; init; }

    /// <param name="heroes">Null for an empty slot.</param>
    public void Setup(List<Profile.Hero?> heroes, List<bool> heroesKilled, string playerName)
    {
        // A single surviving hero makes it a loss: [true, false] gives "{0} defeated you". An
        // empty list contains no false, so it counts as a win.
        HeaderText.Text = (heroesKilled.Contains(false) ? PRACTICEBATTLE_LOSE_FORMAT : PRACTICEBATTLE_WIN_FORMAT).Format(playerName);
        ShowOpponents(heroes, heroesKilled, before: []);
    }
}
