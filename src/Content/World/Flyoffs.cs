using QV.Config;
using static QV.Config.AffinityID;

namespace QV.Content;

/// <summary>How numbers look that fly off a hit.</summary>
public sealed class Flyoffs : Chapter
{
    private const double Big = 10_000, NoEnd = -1;

    public override void Write()
    {
        Format(FlyoffFormat.DefaultKey, "{damage:+}");
        Format("hit", "{damage:+}", to: Big);
        Format("big_hit", "{damage:+}!", from: Big);
        Format("fire_hit", "{damage:+} {heroaffinity}", from: Big, attacker: Fire, priority: 0);
        Format("blocked", "{damage:+}", blocked: true);
        Format("evaded", "Missed!", evaded: true);
    }

    private void Format(string id, string text, double from = 0, double to = NoEnd, AffinityID attacker = Any, bool blocked = false, bool evaded = false, int priority = 1) =>
        Data.FlyoffFormats[id] = new(id, "", priority, Text(text), attacker, Any, blocked, evaded, defended: false)
        {
            RangeMinAsDouble = from, RangeMaxAsDouble = to,
        };
}
