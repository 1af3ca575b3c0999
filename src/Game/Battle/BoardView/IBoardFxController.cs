using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Plays the effects of the board that belong to no single gem: dust, flights to the heroes, combo texts, callouts.
/// Battles without a screen use <see cref="EmptyBoardFxController"/>.
/// </summary>
public interface IBoardFxController
{
    // --- Set-up

    BattleAudio? BattleAudio { get; set; }

    void CreateComboTextBackground(SceneObject? template);
    void Configure(IGemBoardRenderer gemBoard, SceneObject? dustTemplate, SceneObject? textTemplate, Camera? boardCamera, Camera? overlayCamera);

    // --- While a move resolves

    /// <summary>Shows a puff of dust under a match.</summary>
    void AddFxEmitter(IMatchInfo match);

    IEnumerator BeginMatchRipples();
    IEnumerator WaitForMatchRipplesCompletion(bool end);
    void FinalizeMatchRipples();

    /// <summary>
    /// Plays the flights and waits for them. The callbacks for their start and end are always called, even if a flight is
    /// invisible or there is no team view, since upgrades of gems depend on them.
    /// </summary>
    /// <param name="spacingDelay">Seconds between two flights.</param>
    /// <param name="duration">Seconds of one flight.</param>
    /// <param name="invertCurve">Whether to curve to the other side.</param>
    IEnumerator PerformTilesToHeroes(BattleTeamView? teamView, List<BoardEventTile2Hero> events, float spacingDelay, float duration, bool invertCurve);

    /// <summary>Plays the flights of a collapse.</summary>
    IEnumerator PerformCollapse(BattleTeamView? teamView, List<BoardEventTile2Hero> events);

    // --- Combo texts

    /// <param name="strings">Values for the placeholders of the text.</param>
    IEnumerator PerformComboText(
        IReadOnlyDictionary<string, string> strings, SceneObject container, Camera? sourceCamera, Vector3 sourceWorld, Camera? overlayCamera,
        float duration, AffinityID affinity, bool showProjectile);

    /// <summary>Sends the combo text to a hero, and clears it.</summary>
    IEnumerator AnimateOutComboText(
        SceneObject container, Vector3 targetWorld, Vector3 targetScale, Camera? targetCamera, Camera? overlayCamera, float duration);

    // --- Collapses

    /// <param name="callouts">By the number of matches that collapse at once.</param>
    void SetCallouts(IReadOnlyDictionary<int, Asset> callouts);

    /// <returns>An inactive callout, or null if there is none for so many matches.</returns>
    SceneObject? CreateCrushComboVFX(List<MatchGroup> matches);

    /// <returns>An inactive effect, or null without a screen.</returns>
    CollapseFX? CreateCollapseFX(MatchGroup match);
}
