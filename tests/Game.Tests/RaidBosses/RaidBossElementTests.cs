using QV.Profile;
using QV.Protocol.Debug;
using QV.Protocol.RB;
using Vantorial.Engine;
using Type = QV.RaidBossParticipantVisibility.Type;

namespace QV.Tests;

/// <summary>Elements with which authors write views of raid bosses.</summary>
public sealed class RaidBossElementTests : ScreenTest
{
    private readonly SceneObject _view;

    public RaidBossElementTests()
    {
        Open(new MainMenuSceneModel());
        _view = new("view", SceneManager.Instance.SceneController!.SceneObject, layout: true);
    }

    private T Part<T>(T part, params Component[] others) where T : Component
    {
        var place = new SceneObject("part", _view, layout: true);
        foreach (var other in others) place.Add(other);
        return place.Add(part);
    }

    private Profile.RaidBoss Spawn(string id)
    {
        Game.Send(new SpawnRaidBossRequest(id, 1));
        return Me.RaidBosses!.Single(boss => boss.ConfigId == id);
    }

    [Fact]
    public void Rows_tell_friends_strangers_and_those_who_were_only_called_apart()
    {
        var boss = Spawn(Content.Raids.PaperDragon);
        Game.Change(static player =>
        {
            foreach (var bot in player.Game.Bots.Take(2)) player.Friends[bot.Id] = bot.Card;
        });
        var friends = Me.Friends!.Values.ToList();
        var (me, stranger) = (Me.GetSocialBasicInfo()!, friends[0].Clone());
        stranger.GamerId = "stranger";
        var marks = Enum.GetValues<Type>().Select(type => Part(new RaidBossParticipantVisibility { Who = type })).ToList();

        Assert.Equal("IsMe NotPending", MarksOf(me, battles: 1));
        Assert.Equal("IsMe", MarksOf(me, battles: 0));
        Assert.Equal("IsFriend NotPending", MarksOf(friends[0], battles: 2));
        Assert.Equal("NotFriend NotPending", MarksOf(stranger, battles: 1));
        Assert.Equal("IsPending", MarksOf(friends[1], battles: 0));

        string MarksOf(SocialBasicInfo gamer, int battles)
        {
            foreach (var mark in marks) mark.Setup(new(gamer, battles, rallied: true), boss);
            return string.Join(' ', marks.Where(static mark => mark.Object.Active).Select(static mark => mark.Who));
        }
    }

    [Theory]
    [InlineData(Content.Raids.PaperDragon, true)]
    [InlineData(Content.Raids.MothQueen, false)]
    public void Rows_hide_statistics_that_say_nothing(string id, bool showsOverkill)
    {
        var boss = Spawn(id);
        var words = Part(new RaidBossParticipantText(), new Label
        {
            Text = "{playerPosition}. {playerDisplay}: {playerDamage} + {playerOverkillDamage}, best {playerBestBattleDamage}",
        });
        var overkill = Part(new RaidBossParticipantStatVisibility { HideWhenZero = RaidBossParticipantStatVisibility.RBParticipantStat.OverkillDamage });
        var number = new Label();
        var battles = Part(new RaidBossParticipantStatVisibility
        {
            HideWhenZero = RaidBossParticipantStatVisibility.RBParticipantStat.Battles, SpecificComponents = [number],
        }, number);
        var participant = new RBParticipant(Me.GetSocialBasicInfo()!, battles: 0, rallied: false)
        {
            DamageAsDouble = 12_000, OverkillDamageAsDouble = 500, BestTotalDamageAsDoublePerBattle = 7_000,
        }.Setup(Data, 0);
        foreach (var element in new RaidBossParticipantElement[] { words, overkill, battles }) element.Setup(participant, boss);
        Assert.Equal($"1. {Me.BasicInfo!.Display}: 12,000 + 500, best 7,000", words.Object.Need<Label>().Text);
        Assert.Equal((showsOverkill, true, false), (overkill.Object.Active, battles.Object.Active, number.Enabled));
    }

    [Theory]
    [InlineData(80_000, 5_000, 0, false, "AllTimeBest")]
    [InlineData(20_000, 5_000, 1_000_000, false, "BetterScore")]
    [InlineData(20_000, 20_000, 1_000_000, false, "UnderScore")]
    [InlineData(0, 0, 0, false, "UnderScore")]
    [InlineData(80_000, 5_000, 0, true, "NoScore")]
    public void Objectives_compare_the_last_score_with_earlier_ones(double best, double before, long record, bool useNoScore, string shown)
    {
        var boss = Spawn(Content.Raids.MothQueen);
        boss.BestTotalDamageAsDoublePerBattleByPlayer = new() { [Me.BasicInfo!.GamerId] = best };
        var observable = new RaidBossObservable(boss);
        var scores = RaidBossHsmData.Of(boss, new()
        {
            RaidBossObservable = observable, PreviousBestDamage = before, PreviousAllTimeBestScore = record, UseNoScore = useNoScore,
        });
        var marks = Enum.GetValues<RaidBossObjectiveHSMVisibility.Flag>().Select(flag => Part(new RaidBossObjectiveHSMVisibility { When = flag })).ToList();
        foreach (var mark in marks) mark.Setup(Data.RaidBossObjectives["raid_HighScore"], observable, scores);
        Assert.Equal(shown, string.Join(' ', marks.Where(static mark => mark.Object.Active).Select(static mark => mark.When)));
    }

    [Theory]
    [InlineData(Content.Raids.PaperDragon, 0, false, "Earn the Rally objective when allies answer your Rally")]
    [InlineData(Content.Raids.PaperDragon, 9, true, "Earn the Rally objective when allies answer your Rally")]
    [InlineData(Content.Raids.PaperDragon, 9, false, "")]
    [InlineData(Content.Raids.PaperDragon, 10, true, "The maximum number of players are attacking this boss")]
    [InlineData(Content.Raids.SockWolf, 0, false, "You must defeat this boss on your own")]
    [InlineData(Content.Raids.SockWolf, 1, true, "The maximum number of players are attacking this boss")]
    public void The_details_say_whether_friends_can_be_called(string id, int fighters, bool isAttacked, string hint)
    {
        var boss = Spawn(id);
        (boss.Participants, boss.AttackedByMe) = (fighters, isAttacked);
        boss.IsShareable = boss.HasRoomForOthers;
        Assert.Equal(hint, RaidBossRally.HintFor(new(boss)));
    }

    [Fact]
    public void Texts_name_the_damage_that_the_next_goal_takes()
    {
        var boss = Spawn(Content.Raids.MothQueen);
        boss.CurrentTotalDamageAsDoublePerBattleByPlayer = new() { [Me.BasicInfo!.GamerId] = 6_000 };
        boss.BestTotalDamageAsDoublePerBattleByPlayer = new() { [Me.BasicInfo.GamerId] = 30_000 };
        var observable = new RaidBossObservable(boss);
        var scores = RaidBossHsmData.Of(boss, new() { RaidBossObservable = observable, PreviousBestDamage = 25_000 });
        var goal = Part(new RaidBossObjectiveText(), new Label
        {
            Text = "{objectiveDisplay}: {currentTotalBattleDamageMe} of {hsmAdditionalDamage}, {hsmAdditionalCurrentDamage} or {hsmAdditionalBestDamage} left",
        });
        var gain = Part(new RaidBossHSMText(), new Label { Text = "{previousBestTotalDamage} + {bestDamageDiff}" });
        foreach (var text in new RaidBossObjectiveElement[] { goal, gain }) text.Setup(Data.RaidBossObjectives["raid_HighScore"], observable, scores);
        Assert.Equal("High score: 6,000 of 20,000, 14,000 or 50,000 left", goal.Object.Need<Label>().Text);
        Assert.Equal("25,000 + 5,000", gain.Object.Need<Label>().Text);
    }
}
