using QV.Protocol;

namespace QV.Server;

/// <summary>Leads the tutorial on after a hint was shown.</summary>
public sealed class ShownHint : Handler<ShownHintRequest, ShownHintResponse>
{
    public override ShownHintResponse Answer(ShownHintRequest ask, Player player)
    {
        if (player.Realm.Rules.Hints.TryGetValue(ask.Hint, out var step)) player.AdvanceTutorial(step);
        return new();
    }
}
