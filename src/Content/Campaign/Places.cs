using QV.Config;

namespace QV.Content;

/// <summary>The map of all that can be played: what lies behind it, and how its places look.</summary>
public sealed class Places : Chapter
{
    public const string PaperDragon = "paper_dragon", BattleOfLamps = "battle_of_lamps";

    public override void Write()
    {
        Data.ActivityMapBackgrounds["hills"] = Members.Complete(new ActivityMapBackground { ActivityMapBackgroundId = "hills", AssetId = AssetOf("templates/map/hills") });
        Data.RaidBossActivities[PaperDragon] = Members.Complete(new RaidBossActivity
        {
            RaidBossActivityId = PaperDragon, Display = Text("The Paper Dragon"), DisplayOrder = 20, Gate2 = During(Festivals.Weekend),
            TotemAssetId = AssetOf("templates/map/totemRaid"), TotemTemplateIds = [Words(PaperDragon, "#d87a5a")],
            BattleEnergyId = Currencies.RaidHorns, BattleEnergyCost = 1, PowerAttackEnergyCost = 3, PowerAttackDamageMultiplier = 4, MaxRallyFriends = 5, FriendShareCooldownMinutes = 60,
        });
        var (war, prefetch) = Building(BattleOfLamps, "tent", "#d87a5a");
        Data.GuildWarActivities[BattleOfLamps] = Members.Complete(new GuildWarActivity
        {
            GuildWarActivityId = BattleOfLamps, Display = Text("Battle of Lamps"), DisplayOrder = 21, EventIds = [Festivals.Masquerade],
            TotemAssetId = AssetOf("templates/map/totemWar"), TotemTemplateIds = [war], TotemTemplatePrefetch = prefetch,
        });
    }

    /// <summary>Allies' missions have their places here; the missions themselves are told elsewhere.</summary>
    public override void Revise()
    {
        (string Building, string Patch)[] looks = [("lighthouse", "#4fb8e8"), ("greenhouse", "#5aa08c")];
        foreach (var (mission, look) in Data.AllyMissions.Values.Zip(looks))
        {
            (var words, mission.TotemTemplatePrefetch) = Building(mission.AllyMissionId, look.Building, look.Patch);
            (mission.TotemAssetId, mission.TotemTemplateIds, mission.DisplayOrder) = (AssetOf("templates/map/totemAlly"), [words], 10 + mission.DisplayOrder);
        }
    }

    private static Gate2 During(string festival) => new() { Event = new([festival], EventPhases.PreviewMainRecap) };

    private (string Words, List<TemplatePrefetch> Prefetch) Building(string id, string building, string patch)
    {
        var (open, closed) = (AssetOf($"pictures/map/{building}"), AssetOf($"pictures/map/{building}_locked"));
        return (Words(id, patch, ("open", open), ("closed", closed)), [new(TemplateSymbolType.Sprite, open), new(TemplateSymbolType.Sprite, closed)]);
    }

    /// <param name="patch">The colour of the ground.</param>
    private string Words(string id, string patch, params (string Symbol, string Text)[] others)
    {
        Data.Templates[$"place_{id}"] = [.. others.Prepend(("patch", patch)).Select(static word => Members.Complete(new TemplateReplacement { SymbolId = word.Item1, Replacement = word.Item2 }))];
        return $"place_{id}";
    }
}
