using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Protocol;
using QV.Protocol.RB;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows raid bosses, the attacks of other players, and the way to the rewards.</summary>
public sealed partial class BattleSceneController
{
    private RaidBossInstanceView? _raidBossInstanceView;
    private Animator? _rbHudAnimation;
    private int _currentObjectiveCurveIndex;

    /// <summary>The card of the previous attacker, until it is shown.</summary>
    private SceneObject? _allyCard;

    private Profile.RaidBoss Boss => Model.RaidBoss!;

    private void SetupRaidBossHud()
    {
        if (AssetOf<ObjectTemplate>(ConfigManager.Data.Assets.GetValueOrDefault(Boss.ConfigRaidBoss!.BattleAssetId)) is { } template)
        {
            var display = template.Make(HudRaidBoss);
            _raidBossInstanceView = display.GetBelow<RaidBossInstanceView>();
            _raidBossInstanceView.Live()?.Setup(Boss, AssetLoader, Boss.ConfigRaidBoss.BattleTemplateIds);
            _rbHudAnimation = display.GetBelow<Animator>();
            if (HudView.GetBelow<BattleHUDView>() is { } hud) hud.RaidBossHud = display.GetBelow<EnemyHudView>();
        }
        _raidBossSpinner = ChromeManager.Instance.RequestSpinner(0.1f, "");
        (MoveClockAnimationAnchor.AnchorMin, MoveClockAnimationAnchor.AnchorMax) = (RaidBossMoveClockAnchorMin, RaidBossMoveClockAnchorMax);
    }

    public void ShowRaidBossProgress()
    {
        if (_raidBossInstanceView.Live() is not { } view) return;
        view.Setup(Boss, AssetLoader, Boss.ConfigRaidBoss!.BattleTemplateIds);
        if (!Boss.ConfigRaidBoss.IsHighScoreMode || view.CurrentObjectiveCurveIndex <= _currentObjectiveCurveIndex
            || _rbHudAnimation.Live() is not { } animation)
            return;
        _currentObjectiveCurveIndex = view.CurrentObjectiveCurveIndex;
        animation.SetTrigger("NewScore");
    }

    public void ShowRaidBossError(Error error)
    {
        Model.RaidBossObservable!.RaidBossNeedsRefresh(null);
        ErrorPopup.ShowAlertOne(RaidBossErrors.ErrorTitleForResponseErrorReason(error.ErrorReason),
            RaidBossErrors.ErrorDetailsForResponseErrorReason(error.ErrorReason), $"{LocalizedButtonStrings.CONTINUE_UPPERCASE}");
        if (Model.MissionProvider!.MoveClock <= 0) Leave();
    }

    public void RememberPreviousAttack(RBBattleAttackResponse answer)
    {
        (Model.PreviousAttackGamer, Model.PreviousAttackType, Model.PreviousAttackDamage) = (answer.PreviousAttackGamer, null, 0);
        // A new release may have removed the other player's leader.
        if (answer.PreviousAttackGamer is not { } gamer || gamer.GetProfileHero(ConfigManager.Data).ConfigHero is null) return;
        var isMe = gamer.GamerId == ProfileManager.Player?.BasicInfo?.GamerId;
        if (isMe && !DebugRaidBossSelfGhost) return;
        PrepareAllyCard(gamer);
        // Other players are shown when their attacks are replayed.
        if (isMe) Battle.StartRoutineFast(AnimateRaidBossOther(fadeTime: 0.3f, sequenceLength: 2));

        if (answer.OtherAttacks?.Find(attack => attack.GamerId == gamer.GamerId) is not { } attack)
        {
            World.Log.Warning("OtherAttacks did not contain previous gamer.");
            return;
        }
        Model.PreviousAttackDamage = attack.DamageAsDouble;
        if (ConfigManager.Data.GemTypes.TryGetValue(attack.AttackType, out var gemType)) Model.PreviousAttackType = gemType;
        else World.Log.Warning($"Config did not contain GemType {attack.AttackType}");
    }

    private void PrepareAllyCard(Profile.SocialBasicInfo gamer)
    {
        _allyCard.Live()?.Destroy();
        var card = ChromeManager.Instance.Cards.CardForHero(gamer.GetProfileHero(ConfigManager.Data), track: false, source: this);
        card.Object.SetParent(AllyAnchor.Object);
        card.Rect.Fill();
        card.Object.Active = false;
        _allyCard = card.Object;
    }

    public IEnumerator AnimateRaidBossOther(float fadeTime, float sequenceLength)
    {
        if (Model.PreviousAttackGamer is not { } gamer || _allyCard.Live() is not { } card) yield break;
        _allyCard = null;
        card.Active = true;
        var strike = Battle.StartRoutineFast(Battle.NotifyObservers(
            observer => observer.OtherAttack(gamer.DisplayWithTag, gamer.GetProfileHero(ConfigManager.Data).ConfigHero.AffinityId)));
        var (rect, group) = (card.Rect, card.GetOrAdd<Group>());
        AllyPlate.SetParent(card);
        AllyPlate.Active = true;
        var aside = new Vector3(rect.Width, 0, 0);
        rect.LocalPosition = aside;
        group.Opacity = 0;
        group.FadeTo(1, fadeTime, Ease.BackIn);
        yield return rect.MoveTo(Vector3.Zero, fadeTime, Ease.BackIn);
        yield return Wait.Seconds(sequenceLength - 2 * fadeTime);
        group.FadeTo(0, fadeTime, Ease.BackOut);
        yield return rect.MoveTo(aside, fadeTime, Ease.BackOut);
        // The card of the next attacker may already have the plate.
        if (AllyPlate.Parent == card)
        {
            AllyPlate.Active = false;
            AllyPlate.SetParent(AllyAnchor.Object);
        }
        card.Destroy();
        if (strike is not null) yield return strike.Outcome;
    }

    // --- Endings

    public IEnumerator ShowModeTimeout()
    {
        if (GameMode != MissionParentType.RaidBoss) yield break;
        EnableSkipButton();
        yield return Battle.NotifyObserversSkippable(static observer => observer.GamerDramaLose());
        Analytics.Instance.RaidBossBattleTimeout(Boss);
        if (Boss.ConfigRaidBoss is { IsHighScoreMode: true })
        {
            Model.RemoveFromStack = true;
            SceneManager.Instance.PushScene(RaidBossRewards());
        }
        else SceneManager.Instance.PopScene();
    }

    public void ShowRaidBossDeath()
    {
        Model.RemoveFromStack = true;
        var details = SceneManager.Instance.PeekTopScene(Scene.RaidBossDetails, isViewable: false)?.Model;
        if (Boss.IsMultiBossMember) UpdateGroupDetails(details);
        else if (details is not null) details.RemoveFromStack = true;

        if (Boss.IsMultiBossMember && Boss.ConfigRaidBoss!.RewardIds is not { Count: > 0 }) SceneManager.Instance.PopScene();
        else SceneManager.Instance.PushScene(RaidBossRewards());
    }

    /// <summary>Updates the details of a group of bosses, which stay open until all of them are dead.</summary>
    private void UpdateGroupDetails(SceneModel? details)
    {
        if (details is not RaidBossDetailsModel { RaidBossInstance: { } instance }) return;
        instance.RaidBossNeedsRefresh(null);
        if (Boss.MultiBossParent is { } group && group.Children.All(static boss => boss.CurrentHealthAsDouble <= 0)) details.RemoveFromStack = true;
    }

    private RaidBossRewardsModel RaidBossRewards() => new()
    {
        RaidBossObservable = RaidBossObservable.ForwardObservable(Model.RaidBossObservable!),
        PreviousAllTimeBestScore = Model.PreviousAllTimeBestScore,
        PreviousBestDamage = Model.PreviousBestDamage,
        GuildPreviousAllTimeBestScore = Model.GuildPreviousAllTimeBestScore,
        GuildPreviousBestScore = Model.GuildPreviousBestScore,
    };

    private void HandleRaidBossResponseError(Error error)
    {
        Model.RaidBossObservable!.RaidBossNeedsRefresh(null);
        if (error.ErrorReason == ErrorReason.RaidBoss_BossNotOnList) LeaveScreenBelow(Scene.RaidBossDetails);
        ErrorPopup.ShowAlertOne(RaidBossErrors.ErrorTitleForResponseErrorReason(error.ErrorReason),
            RaidBossErrors.ErrorDetailsForResponseErrorReason(error.ErrorReason), OkText, static _ => SceneManager.Instance.PopScene());
    }
}
