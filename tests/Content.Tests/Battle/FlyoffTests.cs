using QV.Config;
using QV.Content;
using static QV.Config.AffinityID;

namespace QV.Tests;

public class FlyoffTests
{
    [Theory]
    [InlineData(950, Fire, Light, "{damage:N0}")]
    [InlineData(26_000, Fire, Light, "{damage:+}")]
    [InlineData(26_000, Any, Any, "{damage:+}")]  // The health of the enemy who is looked at.
    [InlineData(26_000, Fire, Earth, "<size=45%>WEAK SPOT</size>\n{damage:+}")]
    [InlineData(950, Fire, Water, "<size=45%>RESISTED</size>\n{damage:N0}")]
    public void Hits_have_a_caption_if_the_affinity_is_weak_or_resists(double points, AffinityID attacker, AffinityID target, string text) =>
        Assert.Equal(text, Find(points, attacker, target).FormatString.Value);

    [Fact]
    public void No_damage_uses_the_default_format() => Assert.Equal(FlyoffFormat.DefaultKey, Find(0, Fire, Earth).FlyoffFormatId);

    [Theory]
    [InlineData(0, false, true, "SHIELDED")]
    [InlineData(250, true, false, "Missed!")]
    public void Hits_without_effect_say_so_whether_they_were_blocked_or_not(double points, bool isEvaded, bool isDefended, string text)
    {
        foreach (var isBlocked in new[] { false, true }) Assert.Equal(text, Find(points, Fire, Earth, isBlocked, isEvaded, isDefended).FormatString.Value);
    }

    private static FlyoffFormat Find(
        double points, AffinityID attacker, AffinityID target, bool isBlocked = false, bool isEvaded = false, bool isDefended = false)
    {
        var data = Book.Write().Data;
        foreach (var (id, format) in data.FlyoffFormats) format.Setup(data, id);
        return data.GetFlyoffFormat(FlyoffFormat.NoStyle, points, attacker, target, isBlocked, isEvaded, isDefended)!;
    }
}
