using QV.Config;
using static QV.Config.AffinityID;

namespace QV.Content;

/// <summary>The formats of numbers in battle: damage, hero cards, and the health of the selected enemy.</summary>
public sealed class Flyoffs : Chapter
{
    private const double Least = 1, Big = 10_000, NoEnd = -1;

    /// <summary>The name that the battle uses for numbers on hero cards.</summary>
    private const string Card = "Card";

    public override void Write()
    {
        // The fallback when no other format applies, such as for no damage.
        Format(FlyoffFormat.DefaultKey, "{damage:N0}", to: 0);
        Format("card", "{damage:+}", style: Card);
        Format("hit", "{damage:N0}", from: Least, to: Big);
        // An enemy's health uses such a number too, so this format has no exclamation.
        Format("big_hit", "{damage:+}", from: Big);
        Format("blocked", "{damage:N0}", clip: "weak", blocked: true);
        Format("defended", "{damage:N0}", clip: "weak", defended: true);
        Format("evaded", "Missed!", clip: "weak", evaded: true);
    }

    /// <summary>Adds the formats for hits against a weak or a strong affinity.</summary>
    public override void Revise()
    {
        foreach (var (attacker, relationships) in Data.AffinityRelationships)
        {
            foreach (var (target, factor) in relationships.Select(relationship => (relationship.TargetAffinityId, relationship.DamageMultiplier)))
            {
                var (word, text) = factor > 1 ? ("strong", "{damage:N0}!") : ("weak", "{damage:N0}");
                Format($"{word}_{attacker}_{target}".ToLowerInvariant(), text, from: Least, clip: word, attacker: attacker, target: target, priority: 0);
            }
        }
    }

    /// <param name="clip">The animation of the number; the default is a jump.</param>
    private void Format(
        string id, string text, string style = FlyoffFormat.NoStyle, double from = 0, double to = NoEnd, string? clip = null,
        AffinityID attacker = Any, AffinityID target = Any, bool blocked = false, bool evaded = false, bool defended = false, int priority = 1) =>
        Data.FlyoffFormats[id] = new(id, style, priority, Text(text), attacker, target, blocked, evaded, defended)
        {
            RangeMinAsDouble = from, RangeMaxAsDouble = to, AnimationAssetId = clip is null ? null : AssetOf($"clips/effects/flyoff_{clip}"),
        };
}
