using QV.Config;

namespace QV.Content;

/// <summary>Test buckets: changes of the configuration for a part of the players. The server assigns players to them.</summary>
public sealed class TestBuckets : Chapter
{
    public override void Revise()
    {
        var longNames = Bucket("long_names", priority: 1);
        longNames.Settings = Copy(Data.Settings);
        longNames.Settings.PlayerDisplayMaxLength = 24;
        longNames.Currencies = new() { [Currencies.Honor] = Renamed("Applause") };

        // Both halves play the same game. The difference between their events is the noise with which a real test has to be compared.
        Bucket("half_a", priority: 4);
        Bucket("half_b", priority: 3).ConflictingTestBucketIds = ["half_a"];
        (Rules.TestBuckets["half_a"], Rules.TestBuckets["half_b"]) = (50, 100);

        Bucket("bravo", priority: 2).Currencies = new() { [Currencies.Honor] = Renamed("Bravos") };
    }

    private TestBucket Bucket(string id, int priority) => Data.TestBuckets[id] = new(id, priority);

    private Currency Renamed(string name)
    {
        var currency = Copy(Data.Currencies[Currencies.Honor]);
        currency.Display = Text(name);
        return currency;
    }
}
