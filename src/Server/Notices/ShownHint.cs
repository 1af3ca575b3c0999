using QV.Protocol;

namespace QV.Server;

/// <summary>Advances the tutorial after a hint was shown.</summary>
public sealed class ShownHint : Handler<ShownHintRequest, ShownHintResponse>
{
    public override ShownHintResponse Handle(ShownHintRequest request, Player player)
    {
        if (player.Game.Rules.Hints.TryGetValue(request.Hint, out var step)) player.AdvanceTutorial(step);
        return new();
    }
}
