using Vantorial.Engine;

namespace QV.Tests;

/// <summary>A device that remembers the address it was asked to open last.</summary>
internal sealed class Browser : Device
{
    public string? Opened { get; set; }

    protected override bool Open(Uri address)
    {
        Opened = address.AbsoluteUri;
        return true;
    }
}
