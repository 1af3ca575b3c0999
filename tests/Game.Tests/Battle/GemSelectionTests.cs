using QV.Config;

namespace QV.Tests;

public class GemSelectionTests
{
    private readonly TestBattle _test = new();
    private MatchBoard _board = null!;

    /// <summary>Starts a battle with this board. Rows are listed from the top, with the affinity and rank of each gem.</summary>
    private BattleHeroSkill Begin(string rows, params string[] effects)
    {
        _test.AddSkill("pick", "HeroTap", effects);
        _test.AddHero("hero", skills: "pick");
        _test.AddEnemy("foe");
        _board = new(_test.Battle.BoardConfig);
        _test.Battle.SetMatchBoard(_board);
        var lines = rows.Split(' ');
        for (var y = 0; y < lines.Length; y++)
        {
            for (var x = 0; x < lines[^(y + 1)].Length / 2; x++)
            {
                var gem = _board.CreateBoardGem((AffinityID)("FEWLDH".IndexOf(lines[^(y + 1)][2 * x]) + 1));
                if (lines[^(y + 1)][2 * x + 1] is > '0' and var rank) gem.ConvertToPowerGem(rank - '0');
                _board.PlaceBoardGem(gem, new(x, y));
            }
        }
        return _test.Hero.ActiveSkill!;
    }

    private int Offer(BattleHeroSkill skill, int effect = 0) => _board.AddGemCandidates(skill, skill.Skill.SkillEffects![effect], 0, false, false, false);

    [Theory]
    [InlineData(TargetPattern.cr, "00 01 02 10 11 12 20 21 22 30 31 32")]
    [InlineData(TargetPattern.c3, "30 31 32")]
    [InlineData(TargetPattern.r0, "00 10 20 30")]
    [InlineData(TargetPattern.cr12, "12")]
    [InlineData(TargetPattern.bcr00, "00 01 10 11")]
    [InlineData(TargetPattern.bcr21, "10 11 12 20 21 22 30 31 32")]
    [InlineData(TargetPattern.ch, "")]
    [InlineData(TargetPattern.rh, "")]
    public void Patterns_name_places(TargetPattern pattern, string places)
    {
        Begin("F0F0F0F0 F0F0F0F0 F0F0F0F0");
        Assert.Equal(places, string.Join(' ', _board.GetBoardGems(AffinityID.Any, pattern, false).Select(gem => $"{gem.Coord.X}{gem.Coord.Y}")));
    }

    [Theory]
    [InlineData("PlaceGem(2)", "F0 F0")]
    [InlineData("PlaceGem(-1)", "F0 F0 F1 F2")]
    [InlineData("PlaceGem(0)", "F0")]
    [InlineData("PlaceGem(9, value=2)", "F2")]
    [InlineData("PlaceGem(9, value=-2)", "F0 F0 F1")]
    public void Effects_offer_gems_by_number_and_rank(string effect, string expected)
    {
        var skill = Begin("F0F1F2F0 W0W1W2E0", effect.Replace("PlaceGem(", "PlaceGem(affinity=Fire, count="));
        Assert.Equal(expected.Split(' ').Length, Offer(skill));
        if (expected.Length > 5 || expected == "F2") Assert.Equal(expected.Split(' '), skill.GetGemCandidates(0).Select(gem => $"F{gem.GemType.Rank}").Order());
    }

    [Fact]
    public void Filters_before_an_effect_choose_its_gems()
    {
        var skill = Begin("F0F1F2F0 W0W1W2E0", "FilterGems(affinity=Fire, value=1, rankIs=gte)", "FilterGems(affinity=Earth)", "PickGems(-1)",
            "FilterGems(affinity=Water)");
        Assert.Equal(3, Offer(skill, 2));
        Assert.Equal([2, 1, 0], skill.GetGemCandidates(0).Select(gem => gem.GemType.Rank).OrderDescending());
    }

    [Fact]
    public void Gems_are_upgraded_again_when_there_are_too_few()
    {
        Begin("F0F0F1 W0W0W0");
        var upgraded = _board.UpgradeRandomGems(5, 1, AffinityID.Fire, TargetPattern.cr);
        Assert.Equal((5, 3), (upgraded.Count, upgraded.Distinct().Count()));
        Assert.All(upgraded, gem => Assert.Equal(2, gem.GemType.Rank));
    }

    [Fact]
    public void Eggs_are_counted_by_name()
    {
        var skill = Begin("F0F0 W0W0", "GemPoison(egg=moth, affinity=Fire)");
        _board.GetBoardGem(0, 1)!.AddGemStatus(skill.Skill.SkillEffects![0], skill, 0);
        Assert.Equal((1, 0, 1, 4),
            (Count("moth", AffinityID.Any), Count("moth", AffinityID.Water), Count("", AffinityID.Fire, limit: true), Count("", AffinityID.Any)));

        int Count(string egg, AffinityID affinity, bool limit = false) => _board.CountGems(skill, 0, affinity, egg, limit);
    }

    [Fact]
    public void A_trial_board_knows_which_gems_are_stone()
    {
        var skill = Begin("F0F0F0", "GemPetrify");
        _board.GetBoardGem(1, 0)!.AddGemStatus(skill.Skill.SkillEffects![0], skill, 0);
        var trial = new BoardMatcher(_board.Clone());
        Assert.Equal(0, trial.PerformMatch(0, markUpgrades: false));
    }
}
