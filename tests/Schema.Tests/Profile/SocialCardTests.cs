/*
 * Checks how social cards and guilds are displayed and copied, and that a hero holds on to the
 * card of its owner. The tests are independent and build their own cards, guilds and heroes.
 */
using System.Runtime.CompilerServices;
using QV.Config;
using QV.Profile;

namespace Vantorial.Schema.Tests;

public sealed class SocialCardTests
{
    /// <summary>
    /// Each access creates a new guild, so a test can change its own without affecting others.
    /// </summary>
    private static GuildInfo Owls => new("owls", DateTimeUTC.Epoc, "Night Owls", "OWLS", "", GuildJoinType.AutoJoin, 3, "", "owl", "gold", [], []);

    [Theory]
    [InlineData(null, "Marigold")]
    [InlineData("noguild", "Marigold")]
    [InlineData("owls", "[OWLS] Marigold")]
    public void The_guilds_tag_stands_before_the_name(string? guild, string expected)
    {
        var card = new SocialBasicInfo { Display = "Marigold" };
        // The id "noguild" stands for no membership: the tag is present in this case too, but must
        // not be shown.
        if (guild is not null) card.GuildBasicInfo = Owls.ToBasicInfo(guild, null, null, null, null, null, GuildMemberType.CoLeader);
        Assert.Equal((expected, expected.StartsWith('[')), (card.DisplayWithTag, card.InGuild));
        Assert.Equal(expected, card.Clone().DisplayWithTag);
    }

    [Fact]
    public void Changes_to_a_copied_guild_leave_the_original_alone()
    {
        var guild = Owls;
        guild.GuildLeaderboards["season"] = new() { YourGuildScore = 7 };
        var copy = guild.CopySelf();
        (copy.Display, copy.FrameAssetId) = ("Day Owls", "plain");
        copy.GuildLeaderboards["other"] = new();
        Assert.Equal(("Night Owls", "gold", 1), (guild.Display, guild.FrameAssetId, guild.GuildLeaderboards.Count));
        // The copy has its own table, but the entries in it are shared. Changing the score of an
        // entry would show in both guilds.
        Assert.Same(guild.GuildLeaderboards["season"], copy.GuildLeaderboards["season"]);
        Assert.Null(copy.ProvisionalGuildLeaderboardPlacements);
    }

    /// <summary>Lists show heroes of friends whose cards an update of the profile has replaced.</summary>
    [Fact]
    public void The_hero_of_a_card_keeps_its_owner()
    {
        var hero = Create();
        // If the hero held its owner only weakly, this collection could remove the card, as
        // nothing else refers to it.
        GC.Collect();
        Assert.Equal("Marigold", hero.Owner?.Display);

        // Without inlining, no reference to the card can linger in the frame of the test and keep
        // it alive by accident.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static QV.Profile.Hero Create() => new() { Owner = new() { Display = "Marigold" } };
    }
}
