using Vantorial.Engine;

namespace QV;

/// <summary>A control on the developers' page.</summary>
/// <param name="ButtonText">The text for which developers search. Empty for labels and lists, which searches leave out.</param>
/// <param name="ShowConfirmation">Whether a press asks first.</param>
public sealed record DebugControl(string Category, string ButtonText, SceneObject Object, Action? Callback = null, bool ShowConfirmation = false);
