using QV.Protocol;
using QV.Protocol.Auth;
using QV.Wire;

namespace QV.Server;

public abstract class SignIn<TRequest> : RequestHandler<TRequest>, ISignIn where TRequest : Record, IRequest<AuthResponse>, new()
{
    /// <summary>Returns the player that the session is opened for.</summary>
    protected abstract Player FindPlayer(TRequest request, GameState game);

    protected abstract AuthRequest DeviceOf(TRequest request);

    (Player Player, Record Response) ISignIn.Handle(Record request, GameState game)
    {
        var device = DeviceOf((TRequest)request).Dat;
        if (device.Length == 0) throw new Refusal(ErrorReason.Unknown, "a device needs a token");
        var player = FindPlayer((TRequest)request, game);
        player.PlaysWith(game.Client.Language, game.Client.Version);
        player.EnterTestBuckets();
        player.LetBotsAct();
        player.MarkUnreadChat();
        Attendance.CountToday(player);
        player.Touch();
        player.Profile.BasicInfo!.LastActivity = game.Time;
        player.UpdateRestingMessages();
        player.UpdateGuildWars();
        player.UpdateStandings();
        return (player, Sessions.Open(player, device));
    }
}
