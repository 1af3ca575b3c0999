namespace Vantorial.Engine;

/// <summary>A message that a scene file binds to an event.</summary>
[Owned]
public sealed class BoundCall
{
    [Set] public SceneObject? Target { get; set; }
    [Set] public string Message { get; set; } = "";

    /// <summary>Said in the file; it goes before the event's own value.</summary>
    [Set] public string? Argument { get; set; }

    internal void Run(object? value) => Target.Live()?.Send(Message, Argument ?? value, required: true);
}
