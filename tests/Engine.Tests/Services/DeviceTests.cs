namespace Vantorial.Engine.Tests.Services;

public sealed class DeviceTests
{
    private sealed class Browser : Device
    {
        public string? Opened;

        protected override bool Open(Uri address)
        {
            Opened = address.AbsoluteUri;
            return true;
        }
    }

    [Theory]
    [InlineData("https://example.com/a?b=1", true)]
    [InlineData("HTTP://example.com/", true)]
    [InlineData("www.example.com", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("httpx://example.com", false)]
    [InlineData("calc.exe", false)]
    [InlineData(null, false)]
    public void Only_web_addresses_are_opened(string? address, bool opens)
    {
        using var browser = new Browser();
        Assert.Equal(opens, browser.OpenAddress(address));
        Assert.Equal(opens, browser.Opened is not null);
    }
}
