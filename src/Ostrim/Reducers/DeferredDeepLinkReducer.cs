namespace Quorvik.Ostrim;

/// <summary>Asks once, after the first launch, for the link that has led to the installation.</summary>
internal sealed class DeferredDeepLinkReducer(OstrimLog log) : IReducer
{
    private const int RetryDelay = 500;

    public IEnumerable<ICommand> Reduce(State state, IAction action) => action switch
    {
        GetDeepLinkAction when state.AttributionModel.Install != true => [new DeferredDeepLinkCallbackCommand(null)],
        GetDeepLinkAction { Timeout: var timeout } =>
            [new HttpCommand($"{OstrimApi.DeepLink}?aid={Escape(state.AttributionModel.ApplicationId)}&did={Escape(state.AttributionModel.DeviceId)}", null,
                static response => new GetDeepLinkResponseAction(response), action, timeout) { ConversionValue = state.ConversionValue }],
        GetDeepLinkResponseAction { Response: var response } => [Handle(response)],
        _ => [],
    };

    /// <summary>The game waits for exactly one answer, whatever happens.</summary>
    private ICommand Handle(HttpResponse response)
    {
        var link = response.Read<GetDeepLinkResponsePayload>(log)?.Payload;
        if (response.IsSuccess && link is null && response.TimeLeftToTimeout > RetryDelay)
            return new DelayCommand(RetryDelay, new GetDeepLinkAction(response.TimeLeftToTimeout - RetryDelay));
        if (link is null)
            log.Warn("GetDeepLinkResponseAction: could not get deeplink in time. responseCode: {0}, timeLeftToTimeout: {1}", response.StatusCode,
                response.TimeLeftToTimeout);
        return new DeferredDeepLinkCallbackCommand(string.IsNullOrEmpty(link) ? null : link);
    }

    private static string Escape(string? text) => Uri.EscapeDataString(text ?? "");

    private sealed record GetDeepLinkResponsePayload
    {
        public string? Payload { get; init; }
    }
}
