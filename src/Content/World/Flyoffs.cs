using QV.Config;
using static QV.Config.AffinityID;

namespace QV.Content;

/// <summary>How numbers look that fly off a hit, stand on a hero's card, or tell the health of who is looked at.</summary>
public sealed class Flyoffs : Chapter
{
    private const double Big = 10_000, NoEnd = -1;

    /// <summary>Styles that go by these names in battle.</summary>
    private const string Card = "Card", FocusedHealth = "";

    public override void Write()
    {
        Format(FlyoffFormat.DefaultKey, "{damage:N0}");
        Format("health", "{damage:N0}", FocusedHealth);
        Format("card", "{damage:+}", Card);
        Format("hit", "{damage:N0}", to: Big);
        Format("big_hit", "{damage:+}!", from: Big);
        Format("blocked", "{damage:N0}", clip: "weak", blocked: true);
        Format("defended", "{damage:N0}", clip: "weak", defended: true);
        Format("evaded", "Missed!", clip: "weak", evaded: true);
    }

    /// <summary>Whoever hits somebody's weak spot, or his shield, sees it by the number.</summary>
    public override void Revise()
    {
        foreach (var (attacker, relationships) in Data.AffinityRelationships)
        {
            foreach (var (target, factor) in relationships.Select(relationship => (relationship.TargetAffinityId, relationship.DamageMultiplier)))
            {
                var (word, text) = factor > 1 ? ("strong", "{damage:N0}!") : ("weak", "{damage:N0}");
                Format($"{word}_{attacker}_{target}".ToLowerInvariant(), text, clip: word, attacker: attacker, target: target, priority: 0);
            }
        }
    }

    /// <param name="clip">How the number moves; without one it just jumps.</param>
    private void Format(
        string id, string text, string style = FlyoffFormat.DamageStyle, double from = 0, double to = NoEnd, string? clip = null,
        AffinityID attacker = Any, AffinityID target = Any, bool blocked = false, bool evaded = false, bool defended = false, int priority = 1) =>
        Data.FlyoffFormats[id] = new(id, style, priority, Text(text), attacker, target, blocked, evaded, defended)
        {
            RangeMinAsDouble = from, RangeMaxAsDouble = to, AnimationAssetId = clip is null ? null : AssetOf($"clips/effects/flyoff_{clip}"),
        };
}
