using System.Collections;
using System.Globalization;
using QV.Profile;
using QV.Protocol;
using QV.Server;
using QV.Wire;
using Vantorial.Engine;

namespace QV;

public sealed partial class ThriftServer
{
    private const string TinyType = "application/x-thrift-tiny", CompactType = "application/x-thrift", JsonType = "application/json";

    /// <summary>The stored setting with the developer's test buckets, separated by commas.</summary>
    [PlayerPref] public const string TestBucketsKey = "debugTestBuckets";

    /// <summary>Seconds before the first retry. Doubled for each further attempt.</summary>
    private const double RetryDelay = 1;

    /// <summary>Seconds without data after which the next attempt starts in parallel.</summary>
    private const double DefaultTimeout = 4;

    /// <summary>Runs attempts until one succeeds, one fails permanently or all are used up.</summary>
    private IEnumerator PerformRequest(InternalRequest entry)
    {
        if (!entry.Prepared)
        {
            if (!ServerAddress.Current.IsKnown)
            {
                var search = ServerAddress.Current.Search();
                yield return search;
                if (search.Error is { } away)
                {
                    World.Log.Error($"there is no server: {away.Message}");
                    // Counts as a whole failed batch, so that the player is asked sooner.
                    entry.AttemptNumber += entry.AttemptsPerBatch;
                    yield return Wait.Real(RetryDelay);
                    yield return World.Service<ShippedTexts>().Load();
                    yield return FailureRequest(entry,
                        away is StorageException problem ? problem.Explain(static text => $"{text}") : new(ErrorReason.NetworkCommunication, away.Message));
                    yield break;
                }
            }
            yield return PrepareRequest(entry);
            if (!entry.Prepared) yield break;
        }
        var (retryTime, delay) = (0.0, RetryDelay);
        yield return null;
        while (true)
        {
            if (Newest(entry, InternalAttempt.AttemptState.Success) is { } success)
            {
                yield return SuccessRequest(entry, success);
                yield break;
            }
            var failure = Newest(entry, InternalAttempt.AttemptState.Failure);
            if (failure is { Error: { } final } && FastFailError(final))
            {
                yield return FailureRequest(entry, final);
                yield break;
            }
            if (Newest(entry, InternalAttempt.AttemptState.Active) is null)
            {
                if (entry.Attempts.Count >= entry.AttemptsPerBatch)
                {
                    yield return FailureRequest(entry, failure?.Error ?? new(ErrorReason.Timeout, ""));
                    yield break;
                }
                if (Clock.RealTime >= retryTime)
                {
                    delay *= 2;
                    retryTime = Clock.RealTime + delay;
                    StartRoutine(PerformAttempt(entry));
                }
            }
            yield return null;
        }
    }

    private static InternalAttempt? Newest(InternalRequest entry, InternalAttempt.AttemptState state)
    {
        for (var i = entry.Attempts.Count - 1; i >= 0; i--)
            if (entry.Attempts[i].State == state) return entry.Attempts[i];
        return null;
    }

    private IEnumerator PrepareRequest(InternalRequest entry)
    {
        var request = entry.Request;
        entry.RequestHeaders = MakeHeaders(entry);
        entry.RequestUrl = ServerAddress.Current.ForApi(request.Url);
        entry.AttemptNumber = 1;

        var writing = World.Service<Workers>().Run(() => Write(request.Payload, request.Protocol));
        if (!writing.Done) yield return writing;
        if (writing.Error is { } error)
        {
            World.Log.Error($"{request.Url} can't be written: {error.Message}");
            if (entry.WithErrors) entry.Response.MakeError(new(ErrorReason.Unknown, error.Message));
            Finish(entry);
            yield break;
        }
        entry.RequestBytes = writing.Result;
        entry.Prepared = true;
    }

    private OrderedDictionary<string, string> MakeHeaders(InternalRequest entry)
    {
        var request = entry.Request;
        var headers = new OrderedDictionary<string, string>
        {
            ["RequestID"] = entry.RequestId,
            ["Client-Version"] = AppInfo.Version,
            ["Client-Build"] = AppInfo.BuildNumber,
            ["X-VNT-LANG"] = LocalizationManager.ActiveLanguage,
        };
        if (_cookie.Length > 0) headers["Cookie"] = _cookie;
        if (request.Authing || request.SkipBearerVersionHeaders)
        {
            if (GetCachedSessionToken() is { Length: > 0 } token) headers["Authorization"] = $"Bearer {token}";
        }
        else
        {
            headers["Authorization"] = $"Bearer {ActiveSession!.SessionToken}";
            headers["X-VNT-PROFILE-REVISION"] = ProfileManager.PlayerRevision.ToString(CultureInfo.InvariantCulture);
            headers["X-VNT-CONFIG-VERSION"] = ConfigManager.Version.ToString(CultureInfo.InvariantCulture);
        }
        headers["Client-Platform"] = "Android";
        if (Settings.GetHeader(TestBucketsKey) is { Length: > 0 } buckets) headers["X-VNT-USE-TEST-BUCKETS"] = buckets;
        if (Settings.GetHeader(AnalyticsPreferences.DebugShareSetting) is { Length: > 0 } shares) headers["X-VNT-SHARE-DATA"] = shares;
        headers["Content-Type"] = headers["Accept"] = request.Protocol switch
        {
            Protocol.Compact => CompactType,
            Protocol.JSON => JsonType,
            _ => TinyType,
        };
        return headers;
    }

    private static byte[] Write(Record record, Protocol protocol)
    {
        switch (protocol)
        {
            case Protocol.JSON:
                var json = new TJSONProtocol();
                record.Write(json);
                return json.Written.ToArray();
            case Protocol.Compact:
                var compact = new TCompactProtocol();
                record.Write(compact);
                return compact.Written.ToArray();
            default:
                var tiny = new TTinyProtocol();
                record.Write(tiny);
                return TZlibTransport.Deflate(tiny.Written);
        }
    }

    private IEnumerator PerformAttempt(InternalRequest entry)
    {
        var attempt = new InternalAttempt(entry, entry.AttemptNumber++);
        entry.Attempts.Add(attempt);
        var start = Clock.RealTime;
        entry.RequestHeaders["X-VNT-RETRY"] = attempt.AttemptNumber.ToString(CultureInfo.InvariantCulture);
        if (DebugTimeTravelManager.Instance.IsEnabled)
            entry.RequestHeaders["X-VNT-TIME-TRAVEL"] = DebugTimeTravelManager.Instance.GetTargetNowUTCEpochMillisecondsString();
        if (ShouldTrace(entry.Request))
            LogTraceString($"Request ({RequestNumber(attempt)}) {entry.RequestUrl}", entry.RequestHeaders, entry.Request.Payload, null, null);

        var www = attempt.Www = WebRequest.Post(entry.RequestUrl!, entry.RequestBytes).SetRequestHeaders(entry.RequestHeaders).Send();
        var (sent, received) = (-1L, -1L);
        var (deadline, timeout) = (double.MaxValue, entry.Request.CustomTimeout ?? DefaultTimeout);
        while (!www.Done)
        {
            if (attempt.Cancel) yield break;
            if (www.BytesSent != sent || www.BytesReceived != received)
            {
                (sent, received, deadline) = (www.BytesSent, www.BytesReceived, Clock.RealTime + timeout);
                attempt.State = InternalAttempt.AttemptState.Active;
            }
            else if (Clock.RealTime > deadline) attempt.State = InternalAttempt.AttemptState.Timeout;
            yield return null;
        }
        if (attempt.Cancel) yield break;
        attempt.State = InternalAttempt.AttemptState.Active;
        var milliseconds = Math.Round((Clock.RealTime - start) * 1000);

        // An incomplete response is a failure, whatever its headers say.
        if (www.Status == 0 || www.GetResponseHeader("X-VNT-SUCCESS") is null)
        {
            attempt.Error = ReadError(www);
            attempt.State = InternalAttempt.AttemptState.Failure;
        }
        else
        {
            attempt.ConfigUrl = www.GetResponseHeader("X-VNT-CURRENT-CONFIG-URL");
            attempt.ConfigVersion = www.GetResponseHeader("X-VNT-CURRENT-CONFIG-VERSION");
            attempt.ServerTime = www.GetResponseHeader("X-VNT-CURRENT-TIME");
            attempt.SetCookie = www.GetResponseHeader("SET-COOKIE");
            attempt.GlobalTimeTravel = www.GetResponseHeader("X-VNT-GLOBAL-TIME-TRAVEL") is not null;
            var reading = World.Service<Workers>().Run(() => ReadAnswer(www, entry.PayloadConstructor()));
            if (!reading.Done) yield return reading;
            if (attempt.Cancel) yield break;
            if (reading.Error is { } error) attempt.Error = new(ErrorReason.Unknown, error.ToString());
            else (attempt.Payload, attempt.PlayerProfile) = reading.Result;
            attempt.State = attempt.Error is null ? InternalAttempt.AttemptState.Success : InternalAttempt.AttemptState.Failure;
        }

        if (!ShouldTrace(entry.Request)) yield break;
        var outcome = attempt.Error is null ? "Success" : "Error";
        LogTraceString(string.Create(CultureInfo.InvariantCulture, $"{outcome} Response ({RequestNumber(attempt)}) [{milliseconds:N0}ms] {entry.RequestUrl}"),
            www.ResponseHeaders, attempt.Payload, attempt.PlayerProfile, attempt.Error);
    }

    private static (Record, Player) ReadAnswer(WebRequest www, Record payload)
    {
        var protocol = GetThriftProtocolForWebRequest(www);
        payload.Read(protocol);
        var profile = new Player();
        profile.Read(protocol);
        return (payload, profile);
    }

    /// <summary>Prefers the error that the server sent, if it is readable, to the network error.</summary>
    private static Error ReadError(WebRequest www)
    {
        var error = new Error(ErrorReason.NetworkCommunication, www.Error ?? "");
        try { error.Read(GetThriftProtocolForWebRequest(www)); }
        catch (Exception) { }
        return error;
    }

    public static TProtocol GetThriftProtocolForWebRequest(WebRequest www) => www.GetResponseHeader("CONTENT-TYPE") switch
    {
        TinyType => new TTinyProtocol(TZlibTransport.Inflate(www.ResponseBody)),
        CompactType => new TCompactProtocol(www.ResponseBody),
        JsonType => new TJSONProtocol(www.ResponseBody),
        var type => throw new InvalidDataException($"Unknown Content-Type: {type}"),
    };
}
