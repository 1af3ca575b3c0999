using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Friends and requests for developers who look at a single screen. They exist only on this device.</summary>
internal static class SampleFriends
{
    private const int Requests = 3;

    private static readonly (string Name, int Minutes)[] Cast =
    [
        ("Silka Strings", 4), ("Foxglove", 120), ("Little Odd", 1500), ("Marigold", 0), ("Marlowe", 20), ("Fenn", 125),
        ("Hazel", 180), ("Solveig the Sunny", 300), ("Tom Thimble", 23_100), ("Pell", 400),
    ];

    public static void Add()
    {
        var (player, now) = (ProfileManager.Player, ServerTimeManager.Instance.GetUTC());
        List<string> heroes =
        [
            .. from hero in ConfigManager.Data.Heroes.Values
               where !hero.HideInUi && !ConfigManager.Data.Enemies.ContainsKey(hero.HeroId!)
               select hero.HeroId!,
        ];
        var cards = Cast.Index().Select(each => new SocialBasicInfo(
            $"sample/{each.Index}", each.Item.Name, At(each.Item.Minutes), 0, 10 + each.Index, 0, 5 * each.Index, heroes[3 * each.Index % heroes.Count], 0))
            .ToList();
        player.FriendRequests = cards[..Requests].ConvertAll(card => new InboxFriendRequest(card, At(5)));
        player.Friends = new(cards[Requests..].Select(static card => KeyValuePair.Create(card.GamerId, card)));

        DateTimeUTC At(int minutesAgo) => DateTimeUTC.FromDateTime(now.AddMinutes(-minutesAgo));
    }
}
