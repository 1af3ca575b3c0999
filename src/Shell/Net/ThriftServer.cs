using System.Collections;
using QV.Protocol;
using QV.Wire;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The channel to the game server. Requests are sent one after another. A response completes when the configuration,
/// the clock and the profile are updated.
/// </summary>
public sealed partial class ThriftServer : Singleton<ThriftServer>, ILateUpdate
{
    /// <summary>The number of attempts in a batch.</summary>
    public const int RequestAttempts = 3;

    private readonly List<InternalRequest> _requestQueue = [];
    private string _cookie = "";

    /// <summary>The request in progress, or null.</summary>
    public InternalRequest? CurrentRequest { get; private set; }

    public IReadOnlyList<InternalRequest> RequestQueue => _requestQueue;

    /// <summary>Queues a payload. The response completes when the profile is updated.</summary>
    /// <param name="muteError">Whether to show no spinner and no error popup; a failed request then completes without
    /// a payload.</param>
    public Response<T> Send<T>(IRequest<T> payload, bool muteError = false) where T : Record, new() =>
        QueueRequest(Request.For(payload) with { MuteError = muteError });

    /// <summary>
    /// Like <see cref="Send"/>, but returns errors from 1000 on in the response. The caller has to show them.
    /// </summary>
    public ResponseWithErrors<T> SendWithErrors<T>(IRequest<T> payload, bool muteError = false) where T : Record, new() =>
        QueueRequestWithErrors(Request.For(payload) with { MuteError = muteError });

    public Response<T> QueueRequest<T>(Request<T> request) where T : Record, new()
    {
        var response = new Response<T>(request);
        _requestQueue.Add(Entry<T>(request, response, withErrors: false));
        return response;
    }

    /// <summary>Returns request-specific errors in the response. The caller has to show them.</summary>
    public ResponseWithErrors<T> QueueRequestWithErrors<T>(Request<T> request) where T : Record, new()
    {
        var response = new ResponseWithErrors<T>(request);
        _requestQueue.Add(Entry<T>(request, response, withErrors: true));
        return response;
    }

    /// <summary>Queues a request before all others, followed by the one that was in progress.</summary>
    public Response<T> FrontQueueRequestAndRequeue<T>(Request<T> request, InternalRequest? requeue) where T : Record, new()
    {
        var waiting = _requestQueue.ToArray();
        _requestQueue.Clear();
        var response = QueueRequest(request);
        if (requeue is not null) _requestQueue.Add(requeue);
        _requestQueue.AddRange(waiting);
        return response;
    }

    /// <summary>Returns a response that is already complete.</summary>
    public static Response<T> MockRequest<T>(Request request, T responseObject) where T : Record => Mock(new Response<T>(request), responseObject);

    public static ResponseWithErrors<T> MockRequestWithErrors<T>(Request request, T responseObject) where T : Record =>
        Mock(new ResponseWithErrors<T>(request), responseObject);

    /// <summary>Whether the response can still arrive. After a restart, pending ones never do.</summary>
    public bool IsPending(BaseResponse response) => CurrentRequest?.Response == response || _requestQueue.Exists(entry => entry.Response == response);

    /// <summary>
    /// Drops the session and the queue, and keeps only the token for the next sign-in. Pending responses never
    /// complete; their screens are closed too.
    /// </summary>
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

    /// <summary>
    /// Starts at most one request per frame. Without a session, only requests that open one are started.
    /// </summary>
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

    /// <summary>An unexpected exception fails the request, so that the queue isn't blocked.</summary>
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
