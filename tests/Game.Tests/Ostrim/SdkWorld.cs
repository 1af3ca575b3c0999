using System.Collections.Concurrent;
using Quorvik.Ostrim;
using Vantorial.Engine;
using Vantorial.Tests;
using LogLevel = Quorvik.Ostrim.LogLevel;

namespace QV.Tests;

/// <summary>A run of a program with the maker's SDK and nothing else of the game.</summary>
internal sealed class SdkWorld : IDisposable
{
    private readonly ManualTime _time = new(DateTime.UtcNow);
    private readonly World _world;

    public IOstrimSdk Sdk { get; }
    public ConcurrentQueue<string> Errors { get; } = [];
    public List<string?> Links { get; } = [];
    public List<string[]> TestBuckets { get; } = [];
    public OstrimSdkStatus Status => Sdk.GetStatus();
    public Screen Screen => _world.Screen;

    /// <param name="folder">Where the files stay between runs.</param>
    public SdkWorld(string folder, Uri server, string token)
    {
        _world = new(_time);
        _world.Provide<Device>(new KeptDevice(folder));
        _world.Log.Written += (level, text) =>
        {
            if (level == Vantorial.Engine.LogLevel.Error) Errors.Enqueue(text);
        };
        OstrimSDK.Configure(new("com.quorvik.vantorial", token, new("test", server))
        {
            LogLevel = LogLevel.Info,
            DeferredDeepLinkCallback = Links.Add,
            TestBucketsCallback = TestBuckets.Add,
        });
        Sdk = OstrimSDK.Instance;
    }

    /// <summary>Lets the program run until a condition holds, faster than the time.</summary>
    public void Until(Func<bool> condition)
    {
        using var entered = _world.Enter();
        for (var end = DateTime.UtcNow + TestMachine.Patience; !condition(); Thread.Sleep(1))
        {
            Assert.True(DateTime.UtcNow < end, $"waited in vain; the status is {Status}");
            Run(0.05);
        }
    }

    public void Run(double seconds)
    {
        using var entered = _world.Enter();
        _time.Advance(seconds);
        _world.Step();
        _world.EndFrame();
    }

    public void Dispose() => _world.Dispose();

    private sealed class KeptDevice(string folder) : Device
    {
        public override string DataFolder => folder;
    }
}
