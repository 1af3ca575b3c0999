using QV.Config;
using QV.Profile;
using QV.Protocol.GuildWar;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Starts battles of several modes against generated opponents on the local server. Each replaces the gallery.
/// </summary>
public sealed class BattleModesPage : Component
{
    private const string Opponent = "bot_tobias";
    private static readonly string[] Defenders = ["r1_light_guardian", "r2_light_zealot", "r2_fire_warden"];

    public void PlayMission() => Play(null);

    public void PlayPractice() => Play(static () =>
    {
        var data = ConfigManager.Data;
        var heroes = Defenders.Select(id =>
        {
            var hero = Profile.Hero.TempHero(data, id, xp: 0, level: 0, awakeningLevel: 0, skin: null);
            hero.HeroId = id;
            return hero;
        }).ToList();
        var card = new SocialBasicInfo(Opponent, "Tobias Wick", DateTimeUTC.Epoc, 0, 0, 0, 0, Defenders[0], 0);
        return BattleSceneModel.CreatePracticeModel(new GuildWarPlayerInfo(card, heroes, [false, false, false], 0, 1, []), Opponent, groupIndex: 0, teamIndex: 0, scrollsList: []);
    });

    private void Play(Func<BattleSceneModel>? create)
    {
        World.Service<BattleRehearsal>().Create = create;
        var gallery = World.Scenes.Where(scene => scene == Object.Scene || scene.Name == "Gallery").ToArray();
        World.Load("BattleTraversal");
        foreach (var scene in gallery) scene.Unload();
    }
}
