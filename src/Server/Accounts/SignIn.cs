using QV.Protocol;
using QV.Protocol.Auth;
using QV.Wire;

namespace QV.Server;

public abstract class SignIn<TAsk> : RequestHandler<TAsk>, ISignIn where TAsk : Record, IRequest<AuthResponse>, new()
{
    /// <summary>Returns the player that the session is opened for.</summary>
    protected abstract Player Enter(TAsk ask, Realm realm);

    protected abstract AuthRequest DeviceOf(TAsk ask);

    (Player Player, Record Answer) ISignIn.Enter(Record ask, Realm realm)
    {
        var device = DeviceOf((TAsk)ask).Dat;
        if (device.Length == 0) throw new Refusal(ErrorReason.Unknown, "a device needs a token");
        var player = Enter((TAsk)ask, realm);
        player.EnterTestBuckets();
        player.Profile.BasicInfo!.LastActivity = realm.Time;
        Attendance.CountToday(player);
        player.UpdateRestingMessages();
        return (player, Sessions.Open(player, device));
    }
}
