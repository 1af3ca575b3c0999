using System.Security.Cryptography;
using System.Text;

namespace QV.Server;

public sealed partial class Player
{
    /// <summary>Assigns the player to test buckets when there is a new release, and switches to their configuration.</summary>
    internal void EnterTestBuckets()
    {
        if (Notes.ContentDigest != Game.Content.Digest)
        {
            var chosen = ChooseTestBuckets();
            if (!chosen.SetEquals(_profile.TestBuckets ?? [])) (_profile.TestBuckets, _isUntouched) = (chosen, false);
        }
        Game.UseTestBuckets(_profile.TestBuckets ?? []);
    }

    /// <summary>In the order in which clients apply them: of buckets that conflict, the one with the higher priority is kept.</summary>
    private HashSet<string> ChooseTestBuckets()
    {
        var chosen = new List<string>();
        if (Game.Rules.TestBuckets.Count == 0) return [];
        foreach (var bucket in Game.Config.TestBuckets.Values.OrderByDescending(bucket => bucket.Priority))
        {
            var conflicts = chosen.Any(id => bucket.ConflictingTestBucketIds?.Contains(id) == true
                || Game.Config.TestBuckets[id].ConflictingTestBucketIds?.Contains(bucket.TestBucketId) == true);
            if (!conflicts && PlaceIn(bucket.TestBucketId) < Game.Rules.TestBuckets.GetValueOrDefault(bucket.TestBucketId))
                chosen.Insert(0, bucket.TestBucketId);
        }
        return [.. chosen];
    }

    /// <summary>A number from 0 to 99 that stays the same for a player and a bucket, whatever else is tested.</summary>
    private int PlaceIn(string bucket) => BitConverter.ToUInt16(SHA256.HashData(Encoding.UTF8.GetBytes($"{Id} {bucket}"))) % 100;
}
