using System.Runtime.CompilerServices;

namespace QV.Tests;

public sealed class ClosedScreenTests : ScreenTest
{
    /// <summary>The last ones may still be referenced until the next screen opens.</summary>
    private const int LastScreens = 3;

    [Fact]
    public void Closed_screens_leave_the_memory()
    {
        var screens = new List<WeakReference>();
        for (var round = 0; round < 4; round++)
            foreach (var place in new[] { "MainMenu", "Settings", "HeroBook" }) screens.Add(Visit(place));
        for (var i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        Assert.InRange(screens.Count(static screen => screen.IsAlive), 1, LastScreens);
    }

    /// <summary>A method of its own, so that no local variable keeps the screen.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference Visit(string place)
    {
        Open(NavigationUtil.Need(place));
        return new(SceneManager.Instance.SceneController);
    }
}
