using QV.Config;
using QV.Profile;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class ReleaseGapScreenTests : ScreenTest
{
    [Fact]
    public void The_main_screens_open_while_the_release_lacks_what_the_player_has()
    {
        const string gone = "gone";
        Game.Change(static player =>
        {
            player.Stats.Level = 5;
            var (profile, now) = (player.Profile, player.Game.Time);
            player.Heroes[gone] = new(gone, gone, 0, 1, now, 0) { Skin = gone };
            player.Relics[gone] = new(gone, gone, 0, 1, now);
            foreach (var hero in player.Heroes.Values) hero.Skin = gone;
            foreach (var team in profile.TeamGroups![0].Teams) (team.HeroIds[0], team.RelicIds[0]) = (gone, gone);
            (profile.LeaderHeroId, profile.FeaturedHeroes) = (gone, [gone, player.Heroes.Keys.First()]);
            var kinds = Enum.GetValues<LootItemType>().Except([LootItemType.Nothing]);
            List<Reward> presents = [.. kinds.Select(static type => new Reward(gone, type, 1)), new("gems", LootItemType.Currency, 5)];
            player.SendLetter("from_quill", presents).HighlightedReward = presents[0];
            foreach (var mission in new[] { "fetch_props", gone })
                player.AllyMissions[mission] = new(mission, inProgress: true, now) { Ally = player.Game.Bots.First().Card, Rewards = [.. presents] };
            profile.TutorialStates = [gone];
            profile.HighestCompletedMissionIds = new() { ["story"] = gone };
            (profile.RaidBosses ??= []).Add(new(gone, gone, now, now, 1, 0, 0, attackedByMe: true, 1, isShareable: false, rallyAchieved: false));
            (profile.MultiBosses ??= []).Add(new(gone, [gone]));
        });
        var gems = Game.AmountOf("gems");
        foreach (var (place, press) in new (string, Action?)[]
        {
            ("MessageCenter", ClaimLetter), ("ActivityMap", ClaimAlly), ("MainMenu", null), ("TeamManagement", null), ("HeroBook", null), ("GearList", null),
            ("RaidBossList/props_on_the_loose", null), ("CollectionHeroes", null), ("PlayerProfile", null),
        })
        {
            Open(NavigationUtil.Need(place));
            press?.Invoke();
            Assert.Empty(Game.Errors());
        }
        Assert.Equal(gems + 10, Game.AmountOf("gems"));

        void ClaimLetter()
        {
            World.Tap(Driver.Below<MessageCell>()[0].OpenText.Object);
            Settle();
            Press("CLAIM");
        }

        void ClaimAlly()
        {
            AllyMissionManager.Instance.OnAllyMissionPressed("fetch_props");
            Settle();
            Press("THANK ALLY");
        }
    }
}
