namespace Quorvik.Ostrim;

/// <param name="StatusCode">0 if the service couldn't be reached.</param>
/// <param name="TimeLeftToTimeout">In milliseconds. May be negative.</param>
/// <param name="Session">The session in which the request was sent. See <see cref="State.Session"/>.</param>
internal sealed record HttpResponse(int StatusCode, string Body, int TimeLeftToTimeout, IAction OriginalAction, int Session)
{
    public const int NetworkErrorCode = 0, SuccessResponseCode = 200;

    public bool IsSuccess => StatusCode == SuccessResponseCode;
}
