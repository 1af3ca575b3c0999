using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Handles groups of gems that collapse into a better one, automatically or after a tap. The board's view performs the collapse.</summary>
internal sealed partial class MatchScoring
{
    private BoardGem? _lastTappedGem;

    private static CollapseMode CollapseMode => ConfigManager.Data.Board.CollapseMode;

    /// <summary>Called when the board has found groups that can collapse.</summary>
    public void MarkAutoCollapse(List<MatchGroup> collapsableMatches)
    {
        if (CollapseMode == CollapseMode.Auto) StateMachine.Send("autoGemCollapse");
    }

    /// <summary>Called when the player has tapped the gem that absorbs its group.</summary>
    public void CollapseToGem(BoardGem target)
    {
        if (!Moves.IsWaitingForMatch || CollapseMode != CollapseMode.TapToCrush) return;
        _lastTappedGem = target;
        StateMachine.Send("tapCollapseGem");
    }

    /// <summary>Charges the team's skills by a group that collapsed.</summary>
    public IEnumerator ScoreCollapse(MatchGroup? matchGroup)
    {
        if (matchGroup is null) yield break;
        var routines = new List<Routine>();
        foreach (var hero in Battle.GetTeamHeroes(ignoreKOd: true, includeProxy: true))
            foreach (var skill in hero.ChargeSkills(matchGroup)) Launch(SkillTurns.NotifyTeamHeroSkillChargeChanged(skill), routines);
        yield return WaitForAll(routines);
    }

    public IEnumerator TryCollapseHandler()
    {
        if (CollapseMode == CollapseMode.Auto) yield return NotifyObservers(observer => observer.TryCollapseGems());
    }

    public IEnumerator AutoGemCollapse() => NotifyObservers(observer => observer.AutoCollapseGems());

    public IEnumerator TapGemCollapse()
    {
        if (_lastTappedGem is { } gem) yield return NotifyObservers(observer => observer.TapCollapseGem(gem));
    }
}
