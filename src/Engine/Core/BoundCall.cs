namespace Vantorial.Engine;

/// <summary>A method call that a scene file binds to an event.</summary>
[Owned]
public sealed class BoundCall
{
    [Set] public SceneObject? Target { get; set; }
    [Set] public string Message { get; set; } = "";

    /// <summary>A fixed argument from the scene file. It replaces the event's own value.</summary>
    [Set] public string? Argument { get; set; }

    internal void Run(object? value) => Target.Live()?.Send(Message, Argument ?? value, required: true);
}
