using QV.Config;

namespace QV;

/// <summary>The source of a status of gems or tiles, or of a change of gem frequencies: a skill in battle.</summary>
public interface IBoardEffectSource
{
    /// <summary>Whether the source is active. Its effects end when it is not.</summary>
    bool Activated { get; }

    bool IsOfAnyType(IReadOnlyCollection<string> skillTypes);

    /// <summary>The strength of one of its effects now. The formula can use the numbers of the skill and its owner.</summary>
    double ValueOf(SkillEffect effect);
}

/// <summary>A gem. Copies for trial moves have the same identity.</summary>
public sealed class BoardGem : IEquatable<BoardGem>
{
    private readonly BoardClock _clock;
    private bool _matched;

    public int InstanceId { get; }
    public GemType GemType { get; private set; }

    /// <summary><see cref="BoardCoord.NullBoardCoord"/> while the gem is on no tile.</summary>
    public BoardCoord Coord { get; set; } = BoardCoord.NullBoardCoord;

    /// <summary>The time of the last creation, move or drop. The newest gem of a match is upgraded.</summary>
    public float TimeStamp { get; private set; }

    public bool Destroyed { get; private set; }

    /// <summary>Whether the gem takes part in a resolution, and keeps its time stamp.</summary>
    public bool Locked { get; set; }

    public bool Matched
    {
        get => _matched;
        set
        {
            _matched = value;
            Locked |= value;
        }
    }

    /// <summary>The type that the gem changes to instead of being cleared.</summary>
    public GemType? UpgradeGemType { get; private set; }

    public BattleGemStatus? Status { get; private set; }

    /// <summary>The status of the gem's tile, if the matcher has checked it.</summary>
    public BattleTileStatus? TileStatus { get; set; }

    /// <summary>The path to the newest gem of the match.</summary>
    public List<BoardCoord>? Route { get; set; }

    public BoardGem(GemType gemType, BoardClock clock)
    {
        _clock = clock;
        GemType = gemType;
        InstanceId = clock.NextGemId();
        TimeStamp = clock.Now;
    }

    private BoardGem(BoardGem source)
    {
        (_clock, GemType, InstanceId) = (source._clock, source.GemType, source.InstanceId);
        Copy(source);
    }

    public AffinityID BaseAffinity => GemType.Affinity;
    public AffinityID Affinity => Status?.Status == GemStatus.Petrify ? AffinityID.Clear : GemType.Affinity;
    public bool IsClear => Affinity == AffinityID.Clear;
    public bool IsPowerGem => GemType.IsPowerGem;
    public bool IsInfected => TileStatus?.Status == Config.TileStatus.Infected;
    public bool CanBeUpgraded => GemType.CanBeUpgraded(1);
    public int UpgradeTargetRank => UpgradeGemType?.Rank ?? 0;

    public bool WillUpgrade
    {
        get => UpgradeTargetRank > 0;
        set => UpgradeGemType = value ? UpgradeGemType ?? GemType : null;
    }

    public BoardGem Clone() => new(this);

    /// <summary>Copies the other gem's position, status and marks, but not its upgrade.</summary>
    public void Copy(BoardGem source)
    {
        Coord = source.Coord;
        GemType = source.GemType;
        TimeStamp = source.TimeStamp;
        Locked = source.Locked;
        Status = source.Status;
        Matched = source.Matched;
        Destroyed = false;
    }

    /// <param name="rank">Negative to keep its own.</param>
    public void SetAffinity(AffinityID affinity, int rank = -1) => GemType = GemType.GetAffinity(affinity, rank) ?? GemType;

    public void SetGemType(GemType? type) => GemType = type ?? GemType;
    public void ConvertToRegular() => GemType = GemType.GetBasic();
    public void ConvertToPowerGem(int rank) => GemType = GemType.GetPower(rank);

    /// <returns>False if there is no higher type.</returns>
    public bool UpgradeGem(int amount)
    {
        var previousType = GemType;
        GemType = GemType.GetUpgrade(amount);
        return GemType != previousType;
    }

    public void MarkForUpgradeTo(GemType? type) => UpgradeGemType = type;
    public void UnmarkUpgrade() => UpgradeGemType = null;

    /// <summary>Replaces the gem's status.</summary>
    public BattleGemStatus AddGemStatus(SkillEffect effect, IBoardEffectSource? source, int skew) => Status = new(source, effect, skew);

    /// <param name="removed">Whether the status has expired. Dispelled ones have another effect.</param>
    public void ClearGemStatus(bool removed)
    {
        if (Status is not null) Status.Removed = removed;
        Status = null;
    }

    public void RefreshTimeStamp()
    {
        if (!Locked) TimeStamp = _clock.Now;
    }

    public void DestroyGem() => Destroyed = true;

    /// <summary>Resets the gem, so that it can drop in again.</summary>
    public void Redrop()
    {
        Destroyed = false;
        ClearMatchAndUnlock();
        Status = null;
        TimeStamp = _clock.Now;
    }

    public void MatchWithoutLock() => _matched = true;

    public void ClearMatchAndUnlock() => _matched = Locked = false;

    public bool Equals(BoardGem? other) => other is not null && other.InstanceId == InstanceId;
    public override bool Equals(object? other) => Equals(other as BoardGem);
    public override int GetHashCode() => InstanceId;

    public override string ToString() => UpgradeGemType is { } upgrade
        ? $"<Gem(!-{upgrade.GemTypeId}-! {Coord}) {GemType.GemTypeId} cs:{GemType.ComboScore} s:{GemType.GemScore}>"
        : $"<Gem({Coord}) {GemType.GemTypeId} cs:{GemType.ComboScore} s:{GemType.GemScore}>";

    /// <summary>"F2": affinity and rank.</summary>
    public string ToCode() => $"{(BaseAffinity is >= AffinityID.Any and <= AffinityID.Clear ? "AFEWLDHC"[(int)BaseAffinity] : '?')}{GemType.Rank}";

    /// <summary>"(3, 4)F2 l w": place, affinity, rank, locked, will upgrade.</summary>
    public string ToCompactString() => $"({Coord.X}, {Coord.Y}){ToCode()}{(Locked ? " l" : "")}{(WillUpgrade ? " w" : "")}";
}

/// <summary>The time and the identities of one battle's gems.</summary>
public sealed class BoardClock(Func<double> now)
{
    private int _lastId;

    public float Now => (float)now();

    internal int NextGemId() => ++_lastId;
}
