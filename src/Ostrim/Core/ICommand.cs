namespace Quorvik.Ostrim;

/// <summary>Something that a reducer wants to be done on the main thread.</summary>
internal interface ICommand;

/// <summary>Dispatches an action later. If the SDK is stopped meanwhile, the action is dropped.</summary>
internal sealed record DelayCommand(int Milliseconds, IAction Action) : ICommand;

internal sealed record DeferredDeepLinkCallbackCommand(string? DeepLinkUrl) : ICommand;

internal sealed record TestBucketsReceivedCallbackCommand(string[] TestBuckets) : ICommand;

/// <summary>Sends a request, and repeats it until it is answered or the time is over.</summary>
/// <param name="Body">JSON. Null for a GET request.</param>
/// <param name="Timeout">In milliseconds, for all attempts together.</param>
/// <param name="CreateResponseAction">Creates the action that reports the last answer.</param>
internal sealed record HttpCommand(
    string Path,
    [property: JsonIgnore(JsonSerializer.LogText)] string? Body,
    [property: JsonIgnore(JsonSerializer.LogText)] Func<HttpResponse, ResponseAction> CreateResponseAction,
    IAction OriginalAction,
    int Timeout = OstrimApi.DefaultTimeoutMilliSeconds) : ICommand
{
    /// <summary>Null if it isn't sent.</summary>
    public ConversionValue? ConversionValue { get; init; }
}
