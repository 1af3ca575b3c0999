using QV.Config;

namespace QV;

/// <summary>Chooses gems for the effects of skills.</summary>
public sealed partial class MatchBoard
{
    private const int PatternRows = 5;

    /// <summary>Flags in pattern numbers. A number without a flag is a single tile.</summary>
    private const int Box = 64, Column = 128, Row = 256;

    private Data Data => BoardConfig.Data;

    // --- By affinity and place

    /// <summary>Returns gems in the order of columns.</summary>
    /// <param name="affinity">For <see cref="AffinityID.Any"/> all that are not clear.</param>
    public List<BoardGem> GetBoardGems(AffinityID affinity, TargetPattern target, bool excludeStatusGems)
    {
        var gems = new List<BoardGem>();
        foreach (var gem in Gems())
            if ((affinity == AffinityID.Any ? !gem.IsClear : gem.Affinity == affinity) && !(excludeStatusGems && gem.Status is not null)
                && Matches(target, gem.Coord))
                gems.Add(gem);
        return gems;
    }

    /// <param name="count">The maximum number; -1 for all.</param>
    public List<BoardGem> GetRandomBoardGems(IEnumerable<AffinityID> affinities, int count, TargetPattern target, bool excludeStatusGems)
    {
        var gems = affinities.SelectMany(affinity => GetBoardGems(affinity, target, excludeStatusGems)).ToList();
        gems.Shuffle(BoardConfig.Random);
        if (count >= 0 && gems.Count > count) gems.RemoveRange(count, gems.Count - count);
        return gems;
    }

    /// <summary>Returns random gems with a status. Petrified gems count by their original affinity.</summary>
    public List<BoardGem> GetRandomStatusGems(IReadOnlySet<AffinityID> affinities, int count, TargetPattern target)
    {
        var gems = GetStatusGems().FindAll(gem => affinities.Contains(gem.BaseAffinity) && Matches(target, gem.Coord));
        gems.Shuffle(BoardConfig.Random);
        return [.. gems.Take(count)];
    }

    /// <summary>Upgrades gems, and if that is not enough, gems of one affinity a second time.</summary>
    /// <param name="count">The number of upgrades; 0 for as many as possible.</param>
    /// <returns>The upgraded gems. A gem that was upgraded twice is listed twice.</returns>
    public List<BoardGem> UpgradeRandomGems(int count, int amount, AffinityID affinity, TargetPattern target)
    {
        var upgraded = new List<BoardGem>();
        IEnumerable<AffinityID> affinities = affinity == AffinityID.Any ? Data.AffinitySet(AffinityID.Any, AffinityID.Any) : [affinity];
        var gems = GetRandomBoardGems(affinities, -1, target, excludeStatusGems: false);
        Upgrade(gems);
        if (affinity != AffinityID.Any && upgraded.Count < count) Upgrade([.. gems.OrderBy(gem => gem.GemType.Rank)]);
        return upgraded;

        void Upgrade(List<BoardGem> candidates)
        {
            foreach (var gem in candidates)
            {
                if (count > 0 && upgraded.Count >= count) return;
                if (gem.UpgradeGem(amount)) upgraded.Add(gem);
            }
        }
    }

    // --- For a skill

    /// <summary>Adds the gems that pass an effect of the type FilterGems, in random order.</summary>
    public void AddFilteredGems(AbstractSkill skill, SkillEffect filter, List<BoardGem> output)
    {
        var affinities = AffinitiesOf(skill, filter);
        long value = filter.ExValue;
        var gems = Gems().Where(gem => Admits(filter, affinities, gem) && Passes(gem.GemType.Rank)).ToList();
        gems.Shuffle(BoardConfig.Random);
        foreach (var gem in gems)
            if (!output.Contains(gem)) output.Add(gem);

        bool Passes(int rank) => filter.RankIs switch
        {
            ComparisonType.eq => rank == value,
            ComparisonType.ne => rank != value,
            ComparisonType.lt => rank < value,
            ComparisonType.lte => rank <= value,
            ComparisonType.gt => rank > value,
            ComparisonType.gte => rank >= value,
            _ => true,
        };
    }

    /// <summary>Adds candidates for one of the skill's effects, selected by the filters before that effect, if any.</summary>
    /// <param name="overrideCount">The number of gems, or 0 for that of the effect.</param>
    /// <returns>The number of candidates.</returns>
    public int AddGemCandidates(AbstractSkill skill, SkillEffect effect, int overrideCount, bool ignoreAffinity, bool ignoreRank, bool ignorefiltering)
    {
        int requested = overrideCount != 0 ? overrideCount : effect.ExCount;
        if (requested < 0) requested = NumTiles;
        else if (requested == 0) requested = 1;
        var filtered = ignorefiltering ? null : Filter(skill, effect);
        var candidates = filtered ?? Candidates(skill, effect, ignoreAffinity, ignoreRank);
        var offered = Math.Min(requested, candidates.Count);
        if (offered > 0) skill.ShuffleGems = filtered is null;
        for (var i = 0; i < offered; i++) skill.AddGemCandidate(candidates[i]);
        return offered;
    }

    /// <summary>Counts gems for triggers.</summary>
    /// <param name="rank">The minimum rank. If negative, counts the gems that the skill and its relatives have picked.</param>
    /// <param name="egg">Gems with that egg; empty for others.</param>
    /// <param name="limitToTarget">Whether to count only gems without a status, if no egg is given.</param>
    public int CountGems(AbstractSkill skill, int rank, AffinityID affinity, string egg, bool limitToTarget)
    {
        var affinities = Data.AffinitySet(AffinityID.Any, affinity);
        var needsEgg = !string.IsNullOrEmpty(egg);
        return rank < 0
            ? skill.GetRootPickedGems().Count(gem => affinities.Contains(gem.Affinity) && (!needsEgg || HasEgg(gem, egg)))
            : Gems().Count(gem => affinities.Contains(gem.Affinity) && gem.GemType.Rank >= rank
                && (needsEgg ? HasEgg(gem, egg) : !limitToTarget || gem.Status is null));
    }

    /// <summary>The tile on which a floating gem lands: one whose gem it can upgrade, if possible of its own affinity.</summary>
    public BoardCoord FindLandCandidate(BoardGem floater)
    {
        var sameAffinity = GetRandomBoardGems([floater.Affinity], -1, TargetPattern.cr, excludeStatusGems: false);
        if (sameAffinity.Find(gem => gem.CanBeUpgraded) is { } best) return best.Coord;
        var all = GetRandomBoardGems(Data.AffinitySet(AffinityID.Any, AffinityID.Any).Append(floater.Affinity).Distinct(), -1, TargetPattern.cr,
            excludeStatusGems: false);
        return (all.Find(gem => gem.CanBeUpgraded) ?? all[0]).Coord;
    }

    /// <summary>Returns the filtered gems, or null if the effect has no filter.</summary>
    private List<BoardGem>? Filter(AbstractSkill skill, SkillEffect effect)
    {
        List<BoardGem>? gems = null;
        foreach (var before in skill.UnfilteredBattleSkillEffects)
        {
            if (before == effect) break;
            if (before.Type == SkillEffectType.FilterGems) AddFilteredGems(skill, before, gems ??= []);
        }
        return gems;
    }

    private List<BoardGem> Candidates(AbstractSkill skill, SkillEffect effect, bool ignoreAffinity, bool ignoreRank)
    {
        var affinities = ignoreAffinity ? Data.AffinitySet(AffinityID.Any, AffinityID.Any) : AffinitiesOf(skill, effect);
        long value = ignoreRank ? 0 : effect.ExValue;
        var gems = Gems().Where(gem => Admits(effect, affinities, gem) && !skill.CandidateGems.Contains(gem)
            && (value == 0 || (value > 0 ? gem.IsPowerGem && gem.GemType.Rank >= value : gem.GemType.Rank < -value))).ToList();
        gems.Shuffle(BoardConfig.Random);
        return gems;
    }

    private IReadOnlySet<AffinityID> AffinitiesOf(AbstractSkill skill, SkillEffect effect) =>
        Data.AffinitySet(skill.GetSkillSourceAffinity(effect), skill.GetSkillAffinity(effect));

    private static bool Admits(SkillEffect effect, IReadOnlySet<AffinityID> affinities, BoardGem gem) =>
        affinities.Contains(gem.Affinity) && Matches(effect.Pattern, gem.Coord) && AdmitsStatus(effect, gem);

    /// <summary>Effects on an egg select gems with that egg. Others select gems without a status, except for statuses of skills that they list.</summary>
    private static bool AdmitsStatus(SkillEffect effect, BoardGem gem) =>
        !string.IsNullOrEmpty(effect.Egg) ? HasEgg(gem, effect.Egg)
        : gem.Status is null || (effect.WithTypes is { } types && gem.Status.OwnerSkill?.IsOfAnyType(types) == true);

    private static bool HasEgg(BoardGem gem, string egg) => gem.Status?.SkillEffect.Egg == egg;

    private static bool Matches(TargetPattern pattern, BoardCoord at)
    {
        var p = (int)pattern;
        if (p == 0) return true;
        if ((p & Box) != 0)
        {
            var center = p - Box - 1;
            return Math.Abs(center / PatternRows - at.X) <= 1 && Math.Abs(center % PatternRows - at.Y) <= 1;
        }
        if ((p & Column) != 0) return at.X + 1 == p - Column;
        if ((p & Row) != 0) return at.Y + 1 == p - Row;
        return at.X == (p - 1) / PatternRows && at.Y == (p - 1) % PatternRows;
    }
}
