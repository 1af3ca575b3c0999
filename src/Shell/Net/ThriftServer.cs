using System.Collections;
using QV.Protocol;
using QV.Wire;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The one channel to the game server. Requests go out one after another; the response that a caller gets at once is
/// done when configuration, clock and profile are up to date with the answer.
/// </summary>
public sealed partial class ThriftServer : Singleton<ThriftServer>, ILateUpdate
{
    /// <summary>Attempts of a batch.</summary>
    public const int RequestAttempts = 3;

    private readonly List<InternalRequest> _requestQueue = [];
    private string _cookie = "";

    /// <summary>The one that is under way, or null.</summary>
    public InternalRequest? CurrentRequest { get; private set; }

    public IReadOnlyList<InternalRequest> RequestQueue => _requestQueue;

    /// <summary>Queues a payload. The response is done when the profile is up to date with it.</summary>
    /// <param name="muteError">No spinner and no error popup; a failed request is done without a payload.</param>
    public Response<T> Send<T>(IRequest<T> payload, bool muteError = false) where T : Record, new() =>
        QueueRequest(Request.For(payload) with { MuteError = muteError });

    /// <summary>Like <see cref="Send"/>, but errors of 1000 and above come back in the response; the caller tells the player.</summary>
    public ResponseWithErrors<T> SendWithErrors<T>(IRequest<T> payload, bool muteError = false) where T : Record, new() =>
        QueueRequestWithErrors(Request.For(payload) with { MuteError = muteError });

    public Response<T> QueueRequest<T>(Request<T> request) where T : Record, new()
    {
        var response = new Response<T>(request);
        _requestQueue.Add(Entry<T>(request, response, withErrors: false));
        return response;
    }

    /// <summary>Errors that only this request can have come back in the response; the caller tells the player.</summary>
    public ResponseWithErrors<T> QueueRequestWithErrors<T>(Request<T> request) where T : Record, new()
    {
        var response = new ResponseWithErrors<T>(request);
        _requestQueue.Add(Entry<T>(request, response, withErrors: true));
        return response;
    }

    /// <summary>Ahead of everything else; what was under way comes next.</summary>
    public Response<T> FrontQueueRequestAndRequeue<T>(Request<T> request, InternalRequest? requeue) where T : Record, new()
    {
        var waiting = _requestQueue.ToArray();
        _requestQueue.Clear();
        var response = QueueRequest(request);
        if (requeue is not null) _requestQueue.Add(requeue);
        _requestQueue.AddRange(waiting);
        return response;
    }

    /// <summary>A response as if the server had answered already.</summary>
    public static Response<T> MockRequest<T>(Request request, T responseObject) where T : Record => Mock(new Response<T>(request), responseObject);

    public static ResponseWithErrors<T> MockRequestWithErrors<T>(Request request, T responseObject) where T : Record =>
        Mock(new ResponseWithErrors<T>(request), responseObject);

    /// <summary>Forgets everything but the token for the next sign-in. Whoever waits for a response waits for ever: the screens go too.</summary>
    public void Restart()
    {
        StopRoutines();
        if (CurrentRequest is { } current) CancelAllAttempts(current);
        CurrentRequest = null;
        ActiveSession = null;
        _cookie = "";
        _requestQueue.Clear();
        NetworkStatusManager.Instance.Restart();
    }

    /// <summary>At most one request starts in a frame. Without a session only those start that open one.</summary>
    public void LateUpdate()
    {
        if (CurrentRequest is not null || _requestQueue.Count == 0) return;
        var next = IsAuthenticated ? 0 : _requestQueue.FindIndex(static entry => entry.Request.Authing || entry.Request.SkipBearerVersionHeaders);
        if (next < 0) return;
        CurrentRequest = _requestQueue[next];
        _requestQueue.RemoveAt(next);
        Perform(CurrentRequest);
    }

    private static InternalRequest Entry<T>(Request request, BaseResponse response, bool withErrors) where T : Record, new() => new()
    {
        Request = request,
        Response = response,
        WithErrors = withErrors,
        AttemptsPerBatch = request.CustomAttempts ?? RequestAttempts,
        PayloadConstructor = static () => new T(),
    };

    private static TResponse Mock<TResponse>(TResponse response, Record payload) where TResponse : BaseResponse
    {
        response.Finish();
        response.PayloadBase = payload;
        return response;
    }

    private void Perform(InternalRequest entry) => StartRoutine(Guard(entry));

    /// <summary>An error that nobody expected ends the request as a failure; the queue is never left waiting for nothing.</summary>
    private IEnumerator Guard(InternalRequest entry)
    {
        var work = StartRoutine(PerformRequest(entry));
        yield return work.Outcome;
        if (work.Error is not { } error) yield break;
        World.Report(error, this);
        if (CurrentRequest != entry) yield break;
        if (entry.Response.Done) CurrentRequest = null;
        else yield return FailureRequest(entry, new(ErrorReason.Unknown, error.ToString()));
    }
}
