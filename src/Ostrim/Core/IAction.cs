namespace Quorvik.Ostrim;

/// <summary>Something that has happened. The reducers handle one after another, on the thread of the SDK.</summary>
internal interface IAction;

internal sealed record InitializeAction : IAction;

internal sealed record StartAction : IAction;

internal sealed record StopAction : IAction;

/// <param name="IsPaused">Whether the program ends in order or pauses.</param>
internal sealed record AppPausedAction(bool IsPaused) : IAction;

internal sealed record SetUserIdAction(string UserId) : IAction;

internal sealed record ForgetUserAction : IAction;

/// <param name="AttributionModel">Members that are null keep their values.</param>
internal sealed record UpdateAttributionModelAction(AttributionModel AttributionModel) : IAction;

/// <param name="ClientToServerTimeOffset">In milliseconds.</param>
internal sealed record TimeUpdateAction(long ClientToServerTimeOffset) : IAction;

internal sealed record SendLaunchAction(int NumberOfRetries = 0) : IAction;

internal sealed record SendHeartbeatAction : IAction;

internal sealed record SubmitCustomEventAction(CustomEvent CustomEvent) : IAction;

/// <param name="IsFirst">Whether it begins the session's loop, in which each sending causes the next one. Ignored if it has begun already.</param>
internal sealed record SendCustomEventsAction(string Reason, bool IsFirst = false) : IAction;

internal sealed record ClearDataFileAction : IAction;

internal sealed record PurchaseAction(PurchaseDetails PurchaseDetails) : IAction;

internal sealed record SendPurchaseAction(PostPurchaseRequest Request) : IAction;

internal sealed record DequeuePurchasesAction : IAction;

/// <param name="Timeout">In milliseconds.</param>
internal sealed record GetDeepLinkAction(int Timeout) : IAction;

internal sealed record ConversionValueUpdateAction(string ConversionValue) : IAction;

internal sealed record SendTestBucketRequestAction : IAction;

/// <summary>The service has answered, or all attempts have failed.</summary>
internal abstract record ResponseAction(HttpResponse Response) : IAction;

internal sealed record LaunchResponseAction(HttpResponse Response) : ResponseAction(Response);

internal sealed record HeartbeatResponseAction(HttpResponse Response) : ResponseAction(Response);

internal sealed record CustomEventsResponseAction(HttpResponse Response) : ResponseAction(Response);

internal sealed record PurchaseResponseAction(HttpResponse Response) : ResponseAction(Response);

internal sealed record GetDeepLinkResponseAction(HttpResponse Response) : ResponseAction(Response);

internal sealed record TestBucketResponseAction(HttpResponse Response) : ResponseAction(Response);
