using QV.Protocol.Debug;

namespace QV.Server;

public sealed class RemoveTestBucket : Handler<RemoveTestBucketRequest, RemoveTestBucketResponse>
{
    public override RemoveTestBucketResponse Handle(RemoveTestBucketRequest request, Player player)
    {
        player.Profile.TestBuckets = [.. (player.Profile.TestBuckets ?? []).Where(bucket => bucket != request.Bucket)];
        return new();
    }
}
