using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV.Content;

/// <summary>Finds effects of skills that lack a part: their row in the table of effects, the name of their type, or a picture of their status.</summary>
internal static class EffectRowCheck
{
    private const string Statuses = "templates/battle/statuses";

    private static readonly AffinityID[] Affinities =
        [AffinityID.Fire, AffinityID.Earth, AffinityID.Water, AffinityID.Light, AffinityID.Dark, AffinityID.Health];

    public static IEnumerable<string> Check(World world, Data data)
    {
        foreach (var type in Enum.GetValues<SkillEffectType>())
            if (type != SkillEffectType.UnusedEnumSize && SkillEffectTable.Find(type) is null) yield return $"{nameof(SkillEffectTable)} has no row for {type}";
        foreach (var row in SkillEffectTable.Rows)
            if (row.SkillType is { } id && !data.SkillTypes.ContainsKey(id)) yield return $"{nameof(SkillTypes)} lacks \"{id}\", the type of {row.Types[0]}";

        var gems = Enum.GetValues<GemStatus>().Where(static status => status != GemStatus.Any).ToList();
        var tiles = Enum.GetValues<TileStatus>().Where(static status => status != TileStatus.Any).ToList();
        foreach (var status in gems.Except(SkillEffectTable.Rows.Select(static row => row.GemStatus)))
            yield return $"{nameof(SkillEffectTable)} has no effect with the {nameof(GemStatus)} {status}";
        foreach (var status in tiles.Except(SkillEffectTable.Rows.Select(static row => row.TileStatus)))
            yield return $"{nameof(SkillEffectTable)} has no effect with the {nameof(TileStatus)} {status}";

        var parent = new SceneObject("Statuses", world.PersistentScene.Root, layout: false) { Active = false };
        var shown = world.Service<Assets>().Get<ObjectTemplate>(Statuses).Make(parent);
        foreach (var status in gems)
        {
            var lacking = Array.Find(Affinities, affinity => BoardRenderController.GetGemFX(shown, affinity, status)?.TemplateGemStatus != status);
            if (lacking != AffinityID.Any) yield return $"content/{Statuses}.xml has no effect for the {nameof(GemStatus)} {status} of {lacking} gems";
        }
        foreach (var status in tiles)
            if (BoardRenderController.GetTileFX(shown, status)?.TemplateTileStatus != status)
                yield return $"content/{Statuses}.xml has no effect for the {nameof(TileStatus)} {status}";
        parent.Destroy();
    }
}
