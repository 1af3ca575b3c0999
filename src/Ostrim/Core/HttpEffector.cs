using System.Collections;
using System.Globalization;
using System.Text;
using Vantorial.Engine;

namespace Quorvik.Ostrim;

/// <summary>Sends one request, and repeats it after errors that may pass.</summary>
internal sealed class HttpEffector(HttpCommand command, int session, Configuration configuration, Core core)
{
    private const double FirstRetryDelay = 1000;

    private readonly World _world = World.Current;

    public IEnumerator Run()
    {
        var (timeLeft, retryDelay) = ((double)command.Timeout, FirstRetryDelay);
        for (var retries = 0; ; retries++)
        {
            using var request = BuildRequest();
            var began = _world.Clock.RealTime;
            request.Send();
            while (!request.Done && Elapsed(began) < timeLeft) yield return null;
            timeLeft -= Elapsed(began);
            var status = request.Done ? request.Status : HttpResponse.NetworkErrorCode;
            var body = request.Done ? Encoding.UTF8.GetString(request.ResponseBody) : "";
            core.Log.Trace("{0} statusCode: {1}, Response: {2}", command.Path, status, body);
            if (request.Done) ReadHeaders(request);
            if (!OstrimApi.IsRetryableStatusCode(status) || timeLeft <= retryDelay || retries == OstrimApi.DefaultMaxRetries)
            {
                Finish(new(status, body, (int)timeLeft, command.OriginalAction, session));
                yield break;
            }
            // A random part spreads the retries of all devices after an outage.
            if (status == HttpResponse.NetworkErrorCode) retryDelay += FirstRetryDelay * (1 + _world.Random.NextDouble()) / 2;
            yield return Wait.Real(retryDelay / 1000);
            timeLeft -= retryDelay;
            retryDelay *= 2;
        }
    }

    private double Elapsed(double began) => (_world.Clock.RealTime - began) * 1000;

    private WebRequest BuildRequest()
    {
        var address = new Uri(configuration.Environment.BaseUrl, command.Path);
        var request = command.Body is { } body ? WebRequest.Post(address, Encoding.UTF8.GetBytes(body)) : WebRequest.Get(address);
        request.With(OstrimApi.Authorization, $"Bearer {configuration.ApiKey}").With(OstrimApi.ContentType, OstrimApi.Json);
        if (command.ConversionValue is { } conversion)
            request.With(OstrimApi.ConversionValue, conversion.Value).With(OstrimApi.ConversionValueTimestamp, conversion.Timestamp);
        return request;
    }

    private void ReadHeaders(WebRequest request)
    {
        if (long.TryParse(request.GetResponseHeader(OstrimApi.CurrentTime), CultureInfo.InvariantCulture, out var time))
            core.Dispatch(new TimeUpdateAction(time - new DateTimeOffset(_world.Clock.UtcNow).ToUnixTimeMilliseconds()));
        if (request.GetResponseHeader(OstrimApi.ConversionValue) is { } value && !string.IsNullOrWhiteSpace(value))
            core.Dispatch(new ConversionValueUpdateAction(value));
    }

    private void Finish(HttpResponse response)
    {
        core.Dispatch(command.CreateResponseAction(response));
        if (!OstrimApi.IsStopStatusCode(response.StatusCode)) return;
        core.Log.Error("We got: {0} from server, stopping OstrimSDK. This could happen because your appId and/or apiKey do not match or where deactivated",
            response.StatusCode);
        core.Dispatch(new StopAction());
    }
}
