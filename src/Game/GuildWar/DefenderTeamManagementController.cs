using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the player's defenders and explains them. A press on a place chooses who stands there.</summary>
public sealed class DefenderTeamManagementController : SceneController<DefenderTeamManagementModel>, IStaticLocalizer
{
    private static readonly LocalizedString NO_DEFENDER_RELICS_EQUIPPED =
        LocalizedString.Create("NO_DEFENDER_RELICS_EQUIPPED", "You do not have a relic equipped for this team.");

    [Set] public required GuildWarDefenderCard[] Heroes { get; init; }
    [Set] public required TeamSlot[] Relics { get; init; }
    [Set] public required DefenderTeamInfoView TeamView { get; init; }
    [Set] public required SceneObject Power { get; init; }

    /// <summary>Says who defends a player who has chosen nobody.</summary>
    [Set] public required SceneObject StrongestText { get; init; }

    /// <summary>Contains a row for each relic.</summary>
    [Set] public required SceneObject RelicSkills { get; init; }

    /// <summary>Contains a row for each defender.</summary>
    [Set] public required SceneObject Skills { get; init; }
    [Set] public required string SkillTemplate { get; init; }

    public override SceneModel DebugSceneModel() => new DefenderTeamManagementModel(ConfigManager.Data.GuildWarActivities.GetAt(0).Key);

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        var team = Model.TeamInfo;
        var (heroes, relics) = (team?.AsNonNullHeroes ?? [], team?.AsNonNullRelics ?? []);
        foreach (var (place, card) in Heroes.Index())
        {
            var hero = heroes.ElementAtOrDefault(place);
            hero?.ConfigureForPvpActivity(Model.Activity, relics, useAttackerIcons: false);
            card.Setup(hero, relics, isKilled: false, () => SceneManager.Instance.PushScene(hero is null
                ? TeamAddHeroSelectionSceneModel.ModelForDefenseTeamHeroEquip(place)
                : ModelForHero(heroes, place)), showPlus: true);
        }
        foreach (var (place, slot) in Relics.Index())
        {
            slot.SetupPresses(() =>
            {
                if (place < relics.Count) SceneManager.Instance.PushScene(ModelForRelic(relics, place));
                else ChooseRelic(place);
            }, null, $"relic_{place}");
            if (relics.ElementAtOrDefault(place) is not { } relic) slot.ShowFree(canFill: true);
            else
            {
                slot.ShowTaken();
                slot.Taken.Need<RelicCard>().Setup(relic, this, showScrim: false);
            }
        }
        TeamView.Activity = Model.Activity;
        TeamView.Setup(team, AssetLoader, []);
        (Power.Active, StrongestText.Active) = (heroes.Count > 0, heroes.Count == 0);
        GuildWarTeamIntel.Fill(RelicSkills, relics, (row, relic) => row.Setup(relic, heroes), NO_DEFENDER_RELICS_EQUIPPED);
        foreach (var hero in heroes) Skills.Make(SkillTemplate).Need<GuildWarEnemySkillView>().Setup(hero, relics, team: null, isKilled: false);
        yield break;
    }

    public override void ControllerDidDisappear()
    {
        foreach (var card in Heroes) card.Recycle();
    }

    /// <summary>Returns the pages of the defenders. Their Swap button exchanges one of them.</summary>
    private static HeroDetailsSceneModel ModelForHero(List<Profile.Hero> heroes, int place)
    {
        HeroDetailsSceneModel details = null!;
        details = new()
        {
            Heroes = [.. heroes], HeroIndex = place, IsDefenseTeam = true, DisablePagingIndicator = false,
            ButtonLayout = HeroDetailsSceneModel.DefaultButtonLayout | HeroDetailsButtonLayout.SwapWithCallback,
            SwapCallback = hero =>
            {
                // The way back from the selection leads to the defenders.
                details.RemoveFromStack = true;
                // The player's profile also leads to the defenders, so they may have changed since the page was opened.
                var position = DefenderLists.SlotOf(hero.HeroId, DefenderLists.OfPlayer().Heroes);
                SceneManager.Instance.PushScene(TeamAddHeroSelectionSceneModel.ModelForDefenseTeamHeroEquip(position));
            },
        };
        return details;
    }

    private static void ChooseRelic(int place)
    {
        Analytics.Instance.NavigationButtonPress($"{Scene.DefenderTeamManagement}", $"TeamViewTap|{place}", $"{Scene.TeamAddHeroSelection}", "");
        SceneManager.Instance.PushScene(TeamAddHeroSelectionSceneModel.ModelForDefenseTeamRelicEquip(place));
    }

    private static RelicDetailsSceneModel ModelForRelic(List<Profile.Relic> relics, int place) => new()
    {
        Relics = [.. relics], RelicIndex = place, DisablePagingIndicator = false,
        BottomButtons = [RelicDetailsSceneModel.ButtonType.DefenseSwap, RelicDetailsSceneModel.ButtonType.PowerUp,
            RelicDetailsSceneModel.ButtonType.DefenseUnequip],
    };
}
