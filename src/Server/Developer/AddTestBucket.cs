using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Puts the player into a test bucket until the next release.</summary>
public sealed class AddTestBucket : Handler<AddTestBucketRequest, AddTestBucketResponse>
{
    public override AddTestBucketResponse Handle(AddTestBucketRequest request, Player player)
    {
        if (!player.Game.Config.TestBuckets.ContainsKey(request.Bucket)) throw new Refusal($"there is no test bucket {request.Bucket}");
        player.Profile.TestBuckets = [.. (player.Profile.TestBuckets ?? []).Union([request.Bucket])];
        return new();
    }
}
