using QV.Config;
using static QV.Config.AffinityID;

namespace QV.Content;

public sealed class Affinities : Chapter
{
    private const double Strong = 2, Weak = 0.5;

    public override void Write()
    {
        Affinity(Fire, "Fire", "#f0402a", "#ffe27a", strongAgainst: [Earth], weakAgainst: [Water]);
        Affinity(Earth, "Earth", "#35b04a", "#eaff9a", strongAgainst: [Water], weakAgainst: [Fire]);
        Affinity(Water, "Water", "#1f93f0", "#d8fbff", strongAgainst: [Fire], weakAgainst: [Earth]);
        Affinity(Light, "Light", "#ffc426", "#fffbd0", strongAgainst: [Dark], weakAgainst: []);
        Affinity(Dark, "Dark", "#8a46e0", "#f3dcff", strongAgainst: [Light], weakAgainst: []);
        Affinity(Health, "Health", "#ff5c96", "#ffe9ee", strongAgainst: [], weakAgainst: []);
    }

    private void Affinity(AffinityID id, string name, string color, string textColor, AffinityID[] strongAgainst, AffinityID[] weakAgainst)
    {
        Data.Affinities[id] = new(id, Text(name), AssetOf($"pictures/icons/affinity_{name.ToLowerInvariant()}"), color, textColor);
        Data.AffinityRelationships[id] =
        [
            .. strongAgainst.Select(target => new AffinityRelationship(id, target, Strong)),
            .. weakAgainst.Select(target => new AffinityRelationship(id, target, Weak)),
        ];
    }
}
