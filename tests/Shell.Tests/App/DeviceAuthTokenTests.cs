/*
 * Checks that the device token is kept in two files, either of which is enough to restore it. Each
 * new DeviceAuthToken stands for another start of the game, since it has to find the token on
 * disk.
 */
using Vantorial.Engine;

namespace QV.Tests.App;

public sealed class DeviceAuthTokenTests : TestWorld
{
    private const string Token = "0d9c6d0e-6f0c-4f6e-8d53-3f6f2b8f6a11";

    private string FileOf(string name) => Path.Combine(World.Service<Device>().DataFolder, name);

    [Theory]
    [InlineData("device.json")]
    [InlineData("device.backup.json")]
    public void The_token_survives_a_damaged_file_and_is_gone_after_a_reset(string file)
    {
        using var entered = World.Enter();
        new DeviceAuthToken().StoreDeviceAuthToken(Token);
        // Cuts the JSON short, as an interrupted write would; the other file must supply the
        // token.
        File.WriteAllText(FileOf(file), "{\"tok");
        Assert.Equal(Token, new DeviceAuthToken().CachedDAT);
        File.Delete(FileOf(file));
        var token = new DeviceAuthToken();
        Assert.Equal((Token, DeviceAuthToken.ComputeSHA1(Token)), (token.CachedDAT, token.GetSHA1()));
        // Loading has also written the deleted file anew.
        Assert.All(["device.json", "device.backup.json"], name => Assert.Contains(Token, File.ReadAllText(FileOf(name))));
        token.ResetAuthToken();
        Assert.Null(new DeviceAuthToken().CachedDAT);
    }

    [Fact]
    public void Two_games_that_start_at_the_same_time_get_the_same_token()
    {
        using var entered = World.Enter();
        var token = new DeviceAuthToken();
        Assert.Null(token.CachedDAT);
        token.GenerateDAT();
        // Another game stores its token while the generated one is still pending. Persisting must
        // then adopt the stored token instead of overwriting it.
        new DeviceAuthToken().StoreDeviceAuthToken(Token);
        token.PersistPendingAuthToken();
        Assert.Equal((Token, Token), (token.CachedDAT, new DeviceAuthToken().CachedDAT));
    }
}
