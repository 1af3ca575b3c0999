using System.Collections;

namespace QV;

/// <summary>
/// The platform's own form for ratings, which opens above the game. A platform that has one registers it:
/// <c>world.Provide&lt;ReviewService&gt;(…)</c>.
/// </summary>
public class ReviewService
{
    public virtual bool IsAvailable => false;

    /// <summary>Shows the form, and waits until the player has closed it.</summary>
    /// <param name="failed">Called with the reason if the form can't open.</param>
    public virtual IEnumerator RequestReview(Action<string> failed)
    {
        failed("there is no service for reviews");
        yield break;
    }
}
