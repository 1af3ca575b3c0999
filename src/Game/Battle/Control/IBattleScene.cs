using System.Collections;
using QV.Config;
using QV.Protocol;
using QV.Protocol.RB;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The operations of the screen that a battle calls, beyond the events that views observe. Battles in tests and simulations have
/// no screen, and skip these.
/// </summary>
public interface IBattleScene
{
    /// <summary>Whether the transition has ended and the battle is visible.</summary>
    bool CameraReady { get; }

    /// <summary>The routine that plays the intro of the start response.</summary>
    Routine? IntroWait { get; set; }

    void PlayMusic(string? assetId, float fadeOut, float fadeIn);

    /// <summary>Plays a callout over the board.</summary>
    /// <param name="texts">The values for its labels.</param>
    IEnumerator PlayCallout(Asset asset, Dictionary<string, string>? texts = null);

    // --- Assets

    /// <returns>An asset that was preloaded before the battle.</returns>
    T? GetFromPreloadCache<T>(string assetPath) where T : class;

    /// <summary>Keeps an enemy's asset until the next wave has entered.</summary>
    AssetRequestBase HoldAssetRef(AssetRequestBase request);

    /// <summary>Assigns later requests to the new wave.</summary>
    void SetAssetFence();

    /// <summary>Releases the requests of earlier waves.</summary>
    void ReleaseEarlierWaves();

    // --- Skipping, clocks

    /// <summary>Called for enemies that skip their entrance, so that the battle doesn't wait for their cards.</summary>
    void IntroSkipped();

    bool IsSkipButtonShown { get; }
    void EnableSkipButton();
    void UpdateTurns();

    /// <summary>Called when the turn limit is reached, before the defeat is shown.</summary>
    void ShowOutOfTurns();

    // --- Lessons

    /// <summary>Whether this is the first tutorial battle, in which hints are shown immediately and continuously.</summary>
    bool IsFirstLesson { get; }

    /// <summary>The delay of the first turn's announcement in some tutorial battles, in seconds.</summary>
    float FirstTurnDelay { get; }

    /// <summary>Explains a rule during that delay.</summary>
    IEnumerator ExplainRule(float seconds);

    /// <summary>Shows the tutorial's story before the first turn. Null if there is none.</summary>
    IEnumerator? ShowLesson();

    // --- Endings

    void ClearModals();

    /// <param name="results">The results of a mission. Null in modes with their own.</param>
    void ShowVictory(MissionSuccessSceneModel? results);

    /// <summary>Shows on the clock that the team is defeated.</summary>
    void ShowDefeat();

    /// <summary>Offers to continue a lost mission. Ends when the player has answered; the tracker has the answer.</summary>
    IEnumerator OfferContinue();

    /// <param name="report">The response to wait for before the mission closes, or null.</param>
    IEnumerator LeaveAfterDefeat(ThriftServer.BaseResponse? report);

    IEnumerator ShowModeTimeout();

    IEnumerator PollSocialDataAndLeave();

    /// <summary>Explains why the server has ended a guild-war battle, and shows the results then.</summary>
    IEnumerator ShowGuildWarError(Error error);

    // --- Raid bosses

    void ShowRaidBossProgress();

    /// <summary>Explains why the server has ended the attack. Leaves battles that no clock would end.</summary>
    void ShowRaidBossError(Error error);

    /// <summary>Prepares the card of the player who has attacked before, until <see cref="AnimateRaidBossOther"/> shows it.</summary>
    void RememberPreviousAttack(RBBattleAttackResponse answer);

    /// <summary>Shows the card of the player who attacked before.</summary>
    IEnumerator AnimateRaidBossOther(float fadeTime, float sequenceLength);

    void ShowRaidBossDeath();
}
