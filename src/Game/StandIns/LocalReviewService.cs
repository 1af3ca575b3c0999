using System.Collections;

namespace QV;

/// <summary>A message in place of a store's form for ratings.</summary>
public sealed class LocalReviewService : ReviewService
{
    public override bool IsAvailable => DebugOptions.ShowDebugOptions;

    public override IEnumerator RequestReview(Action<string> failed)
    {
        yield return ErrorPopup.ShowAlertOne("Test Review", "A store would show its form for ratings here.", LocalizedButtonStrings.OK_UPPERCASE);
    }
}
