using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Ratings. The platform's form opens above the game, after or instead of the game's own question. Without it, the store's
/// page opens in a browser.
/// </summary>
public sealed partial class UserPromptUtils
{
    private bool _nativeReviewFailed;
    private Routine? _review;

    private static RatingSettings RatingSettings => ConfigManager.Data.AndroidRatingSettings;

    /// <summary>Whether the platform has a form for ratings, which hasn't failed yet.</summary>
    private bool NativeRatingSupported => World.Service<ReviewService>().IsAvailable && !_nativeReviewFailed;

    /// <summary>Asks for a rating, whether it is due or not.</summary>
    public void OpenRatingsModal()
    {
        if (!ReviewOpensDirectly()) ModalManager.Instance.PushModal(new UserPromptModalModel(ConfigManager.Data.UserPrompts[RatingSettings.UserPromptId]));
    }

    /// <summary>Opens the platform's form, unless the game asks first. Returns whether it has.</summary>
    public bool ReviewOpensDirectly()
    {
        if (RatingSettings.ShowModalBeforeNative || !NativeRatingSupported) return false;
        CanShowRatingsModal = false;
        ShowNativeReviewPrompt();
        return true;
    }

    /// <summary>Takes players who want to rate the game to the platform's form or to the store.</summary>
    public void OpenRatingsUrl()
    {
        if (NativeRatingSupported) ShowNativeReviewPrompt();
        else URLHelper.OpenURL(RatingSettings.RatingsUrl);
    }

    private void ShowNativeReviewPrompt()
    {
        TutorialManager.ReportHint(ConfigManager.Data.TutorialOverrides.RatingHintId);
        _review?.Stop();
        _review = StartRoutine(AndroidRequestReview());
    }

    private IEnumerator AndroidRequestReview()
    {
        string? problem = null;
        yield return World.Service<ReviewService>().RequestReview(reason => problem = reason);
        if (problem is null) yield break;
        World.Log.Error($"the form for ratings can't open: {problem}");
        _nativeReviewFailed = true;
        // Players who have already agreed to rate the game aren't asked again.
        if (RatingSettings.ShowModalBeforeNative) URLHelper.OpenURL(RatingSettings.RatingsUrl);
        else OpenRatingsModal();
    }
}
