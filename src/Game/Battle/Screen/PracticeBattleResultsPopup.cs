namespace QV;

/// <summary>Which heroes of the opponent were defeated in a practice battle.</summary>
public sealed partial class PracticeBattleResultsPopup : BattleResultsPopup
{
    /// <param name="heroes">Null for an empty place.</param>
    public void Setup(List<Profile.Hero?> heroes, List<bool> heroesKilled, string playerName) { }
}
