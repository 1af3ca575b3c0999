using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>
/// Developer options for battles. Those that begin with "Debug" are stored settings, and apply to a battle whose scene was
/// started directly. Lists are separated by commas.
/// </summary>
public sealed class BattleDebugOptions
{
    [PlayerPref(Default = 0)] private const string BonusHpKey = "debugBonusHp", WaveIndexKey = "debugWaveIndex";

    [PlayerPref]
    private const string MissionIdKey = "debugMissionId", TeamHeroesKey = "debugTeamHeroes", TeamRelicsKey = "debugTeamRelics",
        EnemySkillsKey = "debugEnemySkills", DefaultGemFamilyKey = "debugDefaultGemFamily";

    public bool StartBattleWithOnlyOneHealth { get; set; }

    /// <summary>Whether the next battle measures the frame rate and then ends the game.</summary>
    public bool MeasuresPerformance { get; set; }

    /// <summary>The mission to play; by default the first one of the campaign.</summary>
    public string DebugMissionId => Setting(MissionIdKey);

    /// <summary>The wave to start with, counted from 0.</summary>
    public int DebugWaveIndex => World.Current.Service<StoredSettings>().GetInt(WaveIndexKey);

    /// <summary>Additional health of the team.</summary>
    public int DebugBonusHp => World.Current.Service<StoredSettings>().GetInt(BonusHpKey);

    /// <summary>The ids of the team's heroes, such as "r2_fire_warden:15" with a level.</summary>
    public string DebugTeamHeroes => Setting(TeamHeroesKey);

    public string DebugTeamRelics => Setting(TeamRelicsKey);

    /// <summary>The ids of skills that all enemies have in addition.</summary>
    public string DebugEnemySkills => Setting(EnemySkillsKey);

    public string DebugDefaultGemFamily => Setting(DefaultGemFamilyKey);

    /// <summary>Changes a battle that was just created.</summary>
    public void ApplyTo(Battle battle)
    {
        var data = ConfigManager.Data;
        if (DebugDefaultGemFamily is { Length: > 0 } family) battle.Board.OverrideDefaultGemFamily(data.GemFamilies[family]);
        foreach (var enemy in battle.Waves.SelectMany(static wave => wave.Enemies))
            foreach (var skill in List(DebugEnemySkills))
                enemy.AddSkillInstance(new BattleEnemySkill(battle, data.EnemySkills[skill], enemy, AbstractSkill.OwnPower, AbstractSkill.EndlessLife));
        if (DebugBonusHp > 0)
        {
            battle.BonusTeamHealthPoints += DebugBonusHp;
            battle.CurrentTeamHealthPoints += DebugBonusHp;
            battle.POWDebugCheat("Health");
        }
        if (DebugWaveIndex <= 0) return;
        battle.CurrentWaveIdx = Math.Min(DebugWaveIndex, battle.Waves.Count - 1) - 1;
        battle.POWDebugCheat("Wave");
    }

    /// <returns>The heroes of the debug team; none for the player's own team.</returns>
    public string[] Heroes => [.. List(DebugTeamHeroes).Select(static entry => entry.Replace(':', '/'))];

    public string[] Relics => List(DebugTeamRelics);

    private static string Setting(string name) => World.Current.Service<StoredSettings>().GetText(name);

    private static string[] List(string setting) => setting.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
}
