using System.Collections;
using QV.Config;
using QV.Server;
using QV.Wire;
using Vantorial.Engine;

namespace QV.Content;

/// <summary>
/// Finds ids without a record. A member whose name ends in a table's singular and "Id", such as supportSocialLinkId
/// or missionIds, holds keys of that table, or is empty. Skill effects and triggers name their ids in other ways.
/// </summary>
internal static class Links
{
    private static readonly (string Ending, string Table)[] Endings =
    [
        .. from field in Data.StaticShape.Fields
           where field.Type.StartsWith("map<string,", StringComparison.Ordinal)
           from singular in Singulars(field.Member)
           orderby singular.Length descending
           select (singular + "Id", field.Member),
    ];

    public static IEnumerable<string> Check(Data data, Rules rules)
    {
        foreach (var (place, record) in Members.Walk(data))
        {
            foreach (var field in record.Shape.Fields)
            {
                var ofEnemies = place.StartsWith(nameof(data.EnemySkills), StringComparison.Ordinal);
                var name = record is SkillEffect or SkillTrigger or EnemySkillTrigger ? TableOfSkills(field.Member, ofEnemies) : TableOf(record, field.Member);
                if (name is null) continue;
                var table = name == nameof(Rules.LootTables) ? rules.LootTables : (IDictionary?)data[name];
                foreach (var id in Ids(record[field.Member]))
                    if (table?.Contains(id) != true)
                        yield return $"{place}.{field.Member}: there is no \"{id}\" in {name}{Guess.For($"{id}", table?.Keys.OfType<string>() ?? [])}";
            }
        }
        foreach (var key in data.Board.ComboTexts)
            if (data.LocalizationData?.Strings.ContainsKey(key) != true) yield return $"Board.ComboTexts: there is no text \"{key}\"";
        foreach (var (id, callout) in data.CalloutVfx)
            if (!data.Assets.ContainsKey(callout.Vfx)) yield return $"CalloutVfx[{id}].Vfx: there is no \"{callout.Vfx}\" in Assets";
    }

    /// <summary>Finds assets without a file. Skips those in bundles.</summary>
    public static IEnumerable<string> CheckFiles(Data data)
    {
        using var assets = new Assets();
        foreach (var (id, asset) in data.Assets)
            if (string.IsNullOrEmpty(asset.BundleId) && !IsThere(asset.GetAssetPath())) yield return $"Assets[{id}]: there is no {asset.GetAssetPath()} in content/";
        foreach (var (id, art) in data.HeroAssets)
        {
            foreach (var path in (string[])[art.GetAnimAssetPath(), art.GetPortraitAssetPath(), art.GetCardAssetPath(), art.GetBurnAssetPath(), art.GetAmbientFxAssetPath()])
                if (path != "" && string.IsNullOrEmpty(art.BundleId) && !IsThere(path)) yield return $"HeroAssets[{id}]: there is no {path} in content/";
            // A figure's SVG can't serve as a portrait, since all its parts and faces overlap.
            foreach (var path in (string[])[art.GetPortraitAssetPath(), art.GetCardAssetPath()])
                if (path.EndsWith("/figure", StringComparison.Ordinal)) yield return $"HeroAssets[{id}]: {path} is a figure taken apart, not a picture of it";
            if (art.GetBurnAssetPath() is var burn && (burn == art.GetPortraitAssetPath() || burn == art.GetCardAssetPath())) yield return $"HeroAssets[{id}]: {burn} can't tell how it burns";
        }

        // A figure is a folder; all other assets are files.
        bool IsThere(string path)
        {
            var full = Path.Combine(assets.Folder, path);
            var folder = Path.GetDirectoryName(full)!;
            return Directory.Exists(full) || (Directory.Exists(folder) && Directory.EnumerateFiles(folder, $"{Path.GetFileName(full)}.*").Any());
        }
    }

    private static IEnumerable<object> Ids(object? value) => value switch
    {
        // Triggers for the absence of a type prefix it with a minus.
        string id => id.TrimStart('-') is { Length: > 0 } plain ? [plain] : [],
        // A hero type.
        int id and not 0 => [id],
        IEnumerable<string> ids => ids.Where(id => id.Length > 0),
        _ => [],
    };

    private static string? TableOfSkills(string member, bool ofEnemies) => member switch
    {
        nameof(SkillEffect.Skillids) or nameof(SkillTrigger.ForSkill) => ofEnemies ? nameof(Data.EnemySkills) : nameof(Data.Skills),
        nameof(SkillEffect.Skill) or nameof(SkillEffect.WithTypes) => nameof(Data.SkillTypes),
        nameof(SkillEffect.ExprVar) => nameof(Data.ExpressionVars),
        nameof(SkillEffect.Hero) => nameof(Data.HeroTypes),
        nameof(SkillEffect.Enemy) => nameof(Data.Enemies),
        nameof(SkillEffect.Formation) => nameof(Data.EnemyFormations),
        nameof(SkillEffect.Family) => nameof(Data.GemFamilies),
        nameof(SkillEffect.Currency) or nameof(SkillTrigger.Currencies) => nameof(Data.Currencies),
        nameof(SkillTrigger.Mission) => nameof(Data.Missions),
        _ => null,
    };

    private static string? TableOf(Record record, string member)
    {
        var name = member.EndsWith('s') ? member[..^1] : member;
        if (name == "DefenderSkillId" || (record is Enemy or RaidBoss && name == "SkillId")) return nameof(Data.EnemySkills);
        if (record is PlayerProfileLeaderboardShowcase && name == nameof(PlayerProfileLeaderboardShowcase.ShowcaseId)) return null;
        // The name of an object in the banner's template.
        if (name == nameof(LeaderboardRibbon.SubchildBannerAssetId)) return null;
        if (record is GuildLeaderboard or GuildLeaderboardLeague or GuildLeaderboardRibbon or GuildLeaderboardReward && name is "LeaderboardId" or "TopLeaderboardId")
            return nameof(Data.GuildLeaderboards);
        if (name == "LootTableId") return nameof(Rules.LootTables);
        return Endings.FirstOrDefault(entry => name.EndsWith(entry.Ending, StringComparison.OrdinalIgnoreCase)).Table ?? TableOfOthers(record, name);
    }

    /// <summary>Returns the table of members whose names don't tell it.</summary>
    private static string? TableOfOthers(Record record, string name)
    {
        return record switch
        {
            VipSettings when Ends("Prefab", "PrefabId") => nameof(Data.VipPrefabs),
            _ when Ends("Prefab", "PrefabId") => nameof(Data.TemplatePrefabs),
            _ when Ends("MusicId") => nameof(Data.MusicAssets),
            LootBox when Ends("PopupId") => nameof(Data.PopupMessages),
            MessageCenterSettings when Ends("NewsRecipe") => nameof(Data.CraftingRecipes),
            MessageCenterSettings when Ends("MessageItem") => nameof(Data.TemplatePrefabs),
            GuildSettings when Ends("KickPresetMessage", "KickPresetMessageDefaultId") => nameof(Data.PresetMessages),
            GuildSettings when Ends("NoEmblemId") => nameof(Data.GuildEmblems),
            ShareSheetSettings when Ends("BodyId", "SubjectId", "TitleId") => nameof(Data.ShareTexts),
            TutorialOverrides when Ends("Mission") => nameof(Data.Missions),
            RaidBoss or RaidBossObjective or RaidBossReward when Ends("CurveId") => nameof(Data.RaidBossCurves),
            RaidBoss when Ends("ObjectiveId") => nameof(Data.RaidBossObjectives),
            RaidBoss when Ends("RewardId") => nameof(Data.RaidBossRewards),
            _ => null,
        };

        bool Ends(params ReadOnlySpan<string> endings)
        {
            foreach (var ending in endings)
                if (name.EndsWith(ending, StringComparison.Ordinal)) return true;
            return false;
        }
    }

    private static IEnumerable<string> Singulars(string plural)
    {
        if (plural.EndsWith("ies", StringComparison.Ordinal)) yield return plural[..^3] + "y";
        else if (plural.EndsWith("oes", StringComparison.Ordinal) || plural.EndsWith("sses", StringComparison.Ordinal) || plural.EndsWith("xes", StringComparison.Ordinal)) yield return plural[..^2];
        else if (plural.EndsWith('s')) yield return plural[..^1];
    }
}
