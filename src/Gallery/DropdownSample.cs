using Vantorial.Engine;

namespace QV;

/// <summary>Fills a dropdown with more options than its list can show at once.</summary>
public sealed class DropdownSample : Component
{
    [Set] public required Dropdown Dropdown { get; init; }

    protected override void OnCreated() => Dropdown.Options = [.. Enumerable.Range(1, 20).Select(static row => $"A seat in row {row}")];
}
