using QV.Protocol.Debug;

namespace QV.Server;

public sealed class ReadData : Handler<ReadDataRequest, ReadDataResponse>
{
    public override ReadDataResponse Handle(ReadDataRequest request, Player player) =>
        new(player.Game.FindShared<DebugData>(player.Id)?.Texts.GetValueOrDefault(request.Id) ?? "");
}
