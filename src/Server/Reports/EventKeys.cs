namespace QV.Server;

/// <summary>What the short keys of events mean. They are short because they are sent with each event.</summary>
internal static class EventKeys
{
    private static readonly Dictionary<string, string> Meanings = new()
    {
        // What the client adds to each event.
        ["ec"] = "event category", ["en"] = "event name", ["cd01"] = "configuration version", ["v"] = "protocol version", ["sv"] = "version of the sender",
        ["av"] = "app version", ["aid"] = "schema", ["uid"] = "player, launch or match", ["did"] = "device", ["cts"] = "time", ["dos"] = "platform",
        ["dov"] = "system version", ["dma"] = "device make", ["dmo"] = "device model", ["adi"] = "advertising id", ["seq"] = "sequence number",

        // What the maker's SDK tells of a device.
        ["pkg"] = "package", ["bd"] = "build number", ["lc"] = "language and region", ["aifa"] = "advertising id", ["dnt"] = "refuses tracking",
        ["inst"] = "first launch since the installation", ["ard"] = "what has led to the installation",

        ["id"] = "identifier", ["iid"] = "instance identifier", ["tuid"] = "target uid", ["tuid2"] = "target uid 2", ["sto"] = "originating store",
        ["itmtyp"] = "item type", ["itmid"] = "item id", ["itmid2"] = "second item id", ["itmlvl"] = "item level", ["itmqty"] = "item quantity",
        ["itmqty2"] = "second item quantity", ["fc"] = "friends", ["fhw"] = "most friends ever", ["frc"] = "friend requests", ["ic"] = "inbox messages",
        ["tb"] = "test buckets", ["fid"] = "friend", ["fhid"] = "friend's hero", ["fhlv"] = "level of the friend's hero",

        // Battles.
        ["tmid"] = "team", ["tac"] = "team attacks", ["tt"] = "turns taken", ["mmc"] = "turns with several matches", ["turnsmm"] = "turns with several matches",
        ["mtc"] = "targets chosen by hand", ["ehc"] = "heroes in the team", ["pd"] = "duration in seconds", ["playduration"] = "duration in seconds",
        ["ctp"] = "kind of continue", ["parid"] = "world or dungeon", ["partp"] = "kind of parent", ["rbactid"] = "raid boss activity",

        // Guild wars.
        ["gid"] = "guild", ["gtag"] = "guild tag", ["gwoa"] = "our attacks", ["gwok"] = "our kills", ["gwot"] = "our trophies", ["gwtgid"] = "their guild",
        ["gwtgtag"] = "their guild tag", ["gwta"] = "their attacks", ["gwtk"] = "their kills", ["gwtt"] = "their trophies", ["actid"] = "guild war activity",
        ["gwd"] = "name of the guild war", ["gwstate"] = "state of the guild war", ["mtchstrt"] = "start of the match", ["mtchend"] = "end of the match",
    };

    /// <summary>Returns null for keys that explain themselves.</summary>
    public static string? MeaningOf(string key) => Meanings.GetValueOrDefault(key);
}
