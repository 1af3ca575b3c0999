using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// What a battle needs of its screen beyond the events that views observe. A battle in a test or a simulation has none:
/// then whatever stands here is left out.
/// </summary>
public interface IBattleScene
{
    /// <summary>The stage's camera has arrived, and the battle may be seen.</summary>
    bool CameraReady { get; }

    /// <summary>Ends with the intro that the start response brought.</summary>
    Routine? IntroWait { get; set; }

    bool IsSkipButtonShown { get; }
    void EnableSkipButton();

    /// <summary>From now on a change of the window's shape scales the screen no longer.</summary>
    void LockScreenLayout();

    void PlayMusic(string? assetId, float fadeOut, float fadeIn);

    // --- Assets

    /// <returns>An asset that was loaded before the battle began.</returns>
    T? GetFromPreloadCache<T>(string assetPath) where T : class;

    /// <summary>Keeps an enemy's asset until the next wave stands.</summary>
    AssetRequestBase HoldAssetRef(AssetRequestBase request);

    /// <summary>From here on asset requests belong to the new wave.</summary>
    void SetAssetFence();

    /// <summary>Releases the requests of earlier waves.</summary>
    void ReleaseEarlierWaves();

    // --- Stage

    void TouchUpAllStoredIcons();
    BattleEnemy? PickEnemy(Vector2 screenPosition);
    void SelectEnemy(BattleEnemy enemy);
    void DeselectEnemies();
    Routine? FocusOnEnemy(BattleEnemy enemy);

    /// <summary>Plays the callout before or after a wave.</summary>
    IEnumerator PlayCallout(Asset asset);

    // --- Team row

    void ResetAttackFX();
    void BoostAttackVFX(BoardGem gem);

    /// <summary>Shows the team's health at once after a continue, where the bar can't grow to it. False if it can.</summary>
    bool ShowTeamHealthAtOnce(double healed);

    // --- Clocks

    void UpdateTurns();

    /// <summary>The clock says that no turns are left.</summary>
    void ShowOutOfTurns();

    /// <summary>The clock says that the team is defeated.</summary>
    void ShowDefeat();

    // --- Lessons

    /// <summary>The first turn of some lessons announces itself later.</summary>
    float FirstTurnDelay { get; }

    /// <summary>A story of the lesson that comes before the first turn, or null.</summary>
    IEnumerator? ShowLesson();

    /// <summary>The very first battle: hints come at once, and all the time.</summary>
    bool IsFirstLesson { get; }

    // --- Endings

    /// <summary>Covers the stage, and leaves it with the screen above.</summary>
    void CoverForDefeat();

    IEnumerator ShowVictory();
    IEnumerator ShowModeTimeout();
    IEnumerator ShowRaidBossDeath();

    /// <summary>A guild-war wave is cleared: tells the server, beside the drops.</summary>
    Routine? ReportWaveClear();

    /// <summary>Offers to continue, or shows how a mode without continues ends. Sends the event that leads on, if any does.</summary>
    IEnumerator OfferContinue();

    /// <summary>Leaves a lost battle.</summary>
    IEnumerator LeaveAfterDefeat();
}
