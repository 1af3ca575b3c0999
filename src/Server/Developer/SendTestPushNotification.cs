using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Checks that the device is registered. The desktop has no push service, so the client shows the notification itself.</summary>
public sealed class SendTestPushNotification : Handler<SendTestPushNotificationRequest, SendTestPushNotificationResponse>
{
    public override SendTestPushNotificationResponse Handle(SendTestPushNotificationRequest request, Player player)
    {
        if (string.IsNullOrEmpty(request.GoogleRegistrationId)) throw new Refusal("the device isn't registered for notifications");
        return new();
    }
}
