using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// What a battle needs of its screen beyond the events that views observe. A battle in a test or a simulation has none:
/// then whatever stands here is left out.
/// </summary>
public interface IBattleScene
{
    /// <summary>The cover has gone, and the battle may be seen.</summary>
    bool CameraReady { get; }

    /// <summary>Runs as long as the intro that the start response brought.</summary>
    Routine? IntroWait { get; set; }

    void PlayMusic(string? assetId, float fadeOut, float fadeIn);

    /// <summary>Plays a callout over the board.</summary>
    /// <param name="texts">For its labels.</param>
    IEnumerator PlayCallout(Asset asset, Dictionary<string, string>? texts = null);

    // --- Assets

    /// <returns>An asset that was loaded before the battle began.</returns>
    T? GetFromPreloadCache<T>(string assetPath) where T : class;

    /// <summary>Keeps an enemy's asset until the next wave stands.</summary>
    AssetRequestBase HoldAssetRef(AssetRequestBase request);

    /// <summary>Requests from here on belong to the new wave.</summary>
    void SetAssetFence();

    /// <summary>Releases the requests of earlier waves.</summary>
    void ReleaseEarlierWaves();

    // --- Skipping, clocks

    /// <summary>An enemy stands there without having entered: the battle need not wait for its card.</summary>
    void IntroSkipped();

    bool IsSkipButtonShown { get; }
    void EnableSkipButton();
    void UpdateTurns();
    void ShowOutOfTurns();

    // --- Lessons

    /// <summary>The very first battle: hints come at once, and all the time.</summary>
    bool IsFirstLesson { get; }

    /// <summary>Seconds by which the first turn of some lessons announces itself later.</summary>
    float FirstTurnDelay { get; }

    /// <summary>The story that a lesson tells before the first turn, or null.</summary>
    IEnumerator? ShowLesson();

    // --- Endings

    void ClearModals();

    /// <summary>Tells the server of a cleared wave, where it wants to know. Runs beside the drops.</summary>
    Routine? ReportWaveClear();

    /// <summary>The team has fallen. Sends the event that leads on, if any does.</summary>
    IEnumerator OfferContinue();

    /// <summary>Covers the stage before a defeat that nobody has fought for.</summary>
    void CoverForDefeat();

    IEnumerator ShowVictory();
    IEnumerator LeaveAfterDefeat();
    IEnumerator ShowModeTimeout();

    // --- Raid bosses

    IEnumerator ReportRaidBossDamage(double damage, GemType? gemType);
    void ShowRaidBossProgress();

    /// <summary>The card of the player who struck before comes by.</summary>
    IEnumerator AnimateRaidBossOther(float fadeTime, float sequenceLength);

    IEnumerator ShowRaidBossDeath();
}
