namespace Vantorial.Desktop;

/// <summary>Thrown if the machine lacks something that the program needs.</summary>
internal sealed class PlatformException(string message) : Exception(message);
