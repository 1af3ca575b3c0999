using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Stores data of a given size for the player, to test large answers.</summary>
public sealed class WriteData : Handler<WriteDataRequest, WriteDataResponse>
{
    private const int Most = 1 << 20;

    public override WriteDataResponse Handle(WriteDataRequest request, Player player)
    {
        if (request.Size is < 0 or > Most) throw new Refusal($"a player can store 0 to {Most} bytes, not {request.Size}");
        var texts = player.Game.Shared<DebugData>(player.Id).Texts;
        texts.Clear();
        texts[request.Id] = new('x', request.Size);
        return new();
    }
}
