using QV.Config;
using static QV.Config.AffinityID;

namespace QV.Content;

/// <summary>The formats of numbers in battle: damage, hero cards, and the health of the selected enemy.</summary>
public sealed class Flyoffs : Chapter
{
    private const double Least = 1, Big = 10_000, NoEnd = -1;

    /// <summary>The name that the battle uses for numbers on hero cards.</summary>
    private const string Card = "Card";

    /// <summary>The whole number, and a short one such as "28.5k".</summary>
    private const string Full = "{damage:N0}", Short = "{damage:+}";

    public override void Write()
    {
        // The fallback when no other format applies, such as for no damage.
        Format(FlyoffFormat.DefaultKey, Full, to: 0);
        Format("card", Short, style: Card);
        // An enemy's health uses these too, so they have no caption.
        Format("hit", Full, from: Least, to: Big);
        Format("big_hit", Short, from: Big);
        Hit("blocked", "BLOCKED", "weak", blocked: true);
        // The armour may have blocked these hits before. They do no damage.
        foreach (var isBlocked in new[] { false, true })
        {
            var suffix = isBlocked ? "_blocked" : "";
            Format("evaded" + suffix, "Missed!", clip: "weak", blocked: isBlocked, evaded: true);
            Format("defended" + suffix, "SHIELDED", clip: "weak", blocked: isBlocked, defended: true);
        }
    }

    /// <summary>Adds the formats for hits against a weak or a strong affinity.</summary>
    public override void Revise()
    {
        foreach (var (attacker, relationships) in Data.AffinityRelationships)
        {
            foreach (var (target, factor) in relationships.Select(relationship => (relationship.TargetAffinityId, relationship.DamageMultiplier)))
            {
                var (kind, caption) = factor > 1 ? ("strong", "WEAK SPOT") : ("weak", "RESISTED");
                Hit($"{kind}_{attacker}_{target}".ToLowerInvariant(), caption, kind, attacker, target, priority: 0);
            }
        }
    }

    /// <summary>Adds the formats of a kind of hit, for small and for large numbers. The caption is above the number, since critical hits append a mark.</summary>
    private void Hit(string id, string caption, string clip, AffinityID attacker = Any, AffinityID target = Any, bool blocked = false, int priority = 1)
    {
        foreach (var (suffix, number, from, to) in new[] { ("", Full, Least, Big), ("_big", Short, Big, NoEnd) })
            Format(id + suffix, $"<size=45%>{caption}</size>\n{number}", from: from, to: to, clip: clip, attacker: attacker, target: target, blocked: blocked, priority: priority);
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
