using QV.Config;
using QV.Server;

namespace QV.Content;

/// <summary>The headers of mission preparation. Each shows the enemies of the last wave, and the number of waves and levels.</summary>
public sealed class BattleHeaders : Chapter
{
    private const string Header = "templates/missions/header";

    public override void Revise()
    {
        foreach (var (id, mission) in Data.Missions)
        {
            if (!Rules.Missions.TryGetValue(id, out var rules) || rules.Waves.Count == 0) continue;
            var levels = rules.Waves.SelectMany(static wave => wave.Enemies).Select(static enemy => enemy.Level).ToList();
            var template = AddTemplate($"{id}_header",
                ("enemies", string.Join(' ', Shown(rules))), ("waves", $"{rules.Waves.Count}"), ("lowest", $"{levels.Min()}"), ("highest", $"{levels.Max()}"));
            (mission.SoloBattlePrepHeaderAssetId, mission.SoloBattlePrepHeaderTemplateIds) = (AssetOf(Header), [template]);
        }
    }

    /// <summary>Returns the enemies to show: those of the last wave, boss first, then those of earlier waves if there is room.</summary>
    private static IEnumerable<string> Shown(MissionRules rules) => rules.Waves.AsEnumerable().Reverse()
        .SelectMany(static wave => wave.Type == MissionWaveType.Boss ? wave.Enemies.OrderBy(enemy => enemy.EnemyId != wave.Enemies[wave.Enemies.Count / 2].EnemyId) : wave.Enemies.AsEnumerable())
        .Select(static enemy => enemy.EnemyId).Distinct().Take(3);
}
