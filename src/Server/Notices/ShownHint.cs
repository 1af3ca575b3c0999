using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Leads the tutorial on: the states that wait for this hint end, and their successors begin.</summary>
public sealed class ShownHint : Handler<ShownHintRequest, ShownHintResponse>
{
    public override ShownHintResponse Answer(ShownHintRequest ask, Player player)
    {
        var states = player.Profile.TutorialStates ??= [];
        if (player.Realm.Rules.Hints.TryGetValue(ask.Hint, out var step) && states.RemoveAll(step.Closes.Contains) > 0) states.AddRange(step.Opens.Except(states).ToList());
        return new();
    }
}
