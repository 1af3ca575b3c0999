using System.Collections;
using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>The texts that come with the program, for messages before the server has sent its own.</summary>
/// <param name="read">Reads those in a language. Called on a worker thread.</param>
public sealed class ShippedTexts(Func<string, LocalizationData?> read)
{
    /// <summary>Without any, messages are in English.</summary>
    public ShippedTexts() : this(static _ => null) { }

    /// <summary>Does nothing if there are texts already.</summary>
    public IEnumerator Load()
    {
        var localization = LocalizationManager.Instance;
        if (localization.Data is not null) yield break;
        var language = LocalizationManager.ActiveLanguage;
        var reading = World.Current.Service<Workers>().Run(() => read(language));
        if (!reading.Done) yield return reading;
        if (reading.Error is { } error) World.Current.Log.Warning($"the texts of the program can't be read: {error.Message}");
        else localization.Data ??= reading.Result;
    }
}
