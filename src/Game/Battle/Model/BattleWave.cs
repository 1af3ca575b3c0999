using QV.Config;

namespace QV;

/// <summary>A wave of a battle: its enemies, their formation, and its presentation.</summary>
public sealed class BattleWave(
    Data data, List<BattleEnemy> newEnemies, string formationId, MissionWaveType waveType, int waveNumber, Asset? puzzleAsset, Asset? intro,
    Asset? outro)
{
    public MissionWaveType WaveType { get; set; } = waveType;

    /// <summary>The server's number of the wave.</summary>
    public int WaveNumber { get; set; } = waveNumber;

    /// <summary>The enemies, including summoned ones.</summary>
    public List<BattleEnemy> Enemies { get; set; } = newEnemies;

    public List<EnemyFormation> EnemyFormation { get; set; } = data.EnemyFormations![formationId];
    public string EnemyFormationId { get; set; } = formationId;

    /// <summary>The puzzle of a puzzle wave.</summary>
    public Asset? HtmlAsset { get; set; } = puzzleAsset;

    public Asset? IntroAsset { get; set; } = intro;
    public Asset? OutroAsset { get; set; } = outro;

    /// <summary>Moves that the player has made on it.</summary>
    public int TurnsOnWave { get; set; }

    public List<BattleEnemy> GetEnemies(AffinityID affinity) => Enemies.FindAll(enemy => enemy.AffinityId == affinity);

    public override string ToString() => $"BattleWave: {string.Concat(Enemies.Select(enemy => $"\n   {enemy}"))}";
}
