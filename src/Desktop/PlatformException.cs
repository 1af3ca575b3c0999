namespace Vantorial.Desktop;

/// <summary>The machine lacks something that the program can't do without.</summary>
internal sealed class PlatformException(string message) : Exception(message);
