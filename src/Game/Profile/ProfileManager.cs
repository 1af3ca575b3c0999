using QV.Profile;

namespace QV;

/// <summary>Owns the one live profile, and is the only one to change it: with what the server sends.</summary>
public sealed class ProfileManager : Singleton<ProfileManager>
{
    private Player? _player;

    /// <summary>None before the first sign-in has been answered.</summary>
    public static Player? Player => Instance._player;

    public static long PlayerRevision => Player?.BasicInfo?.Revision ?? -1;

    /// <summary>Members that are there replace the player's.</summary>
    /// <returns>How many there were, which tells whether views are out of date.</returns>
    public int ApplyUpdate(Player delta)
    {
        var size = delta.DeltaSize;
        _player ??= new Player();
        foreach (var field in delta.Shape.Fields)
            if (delta.IsSet(field.Member)) _player[field.Member] = delta[field.Member];
        if (delta.TestBuckets is not null) ConfigManager.Instance.UpdateTestBuckets(_player.TestBuckets!);
        return size;
    }
}
