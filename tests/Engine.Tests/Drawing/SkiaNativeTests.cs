using System.Reflection;
using SkiaSharp;

namespace Vantorial.Engine.Tests.Drawing;

public sealed class SkiaNativeTests
{
    /// <summary>No compiler checks these calls. After an update of the library, a wrong one would crash the game.</summary>
    [Fact]
    public void Native_functions_are_called_as_the_library_itself_calls_them()
    {
        const BindingFlags own = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var library = typeof(SKCanvas).Assembly.GetType("SkiaSharp.SkiaApi", throwOnError: true)!;
        Assert.Empty(typeof(SkiaNative).GetMethods(own).Select(static call => $"{call}").Except(library.GetMethods(own).Select(static call => $"{call}")));
    }
}
