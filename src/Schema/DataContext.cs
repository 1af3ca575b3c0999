using System.Globalization;
using QV.Profile;

namespace QV;

/// <summary>
/// The environment of the configuration's records: the current time, the player, and services of the game or server.
/// Game and server attach their own to the configuration.
/// </summary>
public class DataContext
{
    /// <summary>For records without a configuration: the device's clock, and no player.</summary>
    public static readonly DataContext Default = new();

    private readonly HashSet<string> _told = [];

    /// <summary>The current time, by the server's clock.</summary>
    public virtual DateTime Now => DateTime.UtcNow;

    /// <summary>Seconds since the start of the program.</summary>
    public virtual double RealTime => 0;

    /// <summary>The signed-in player. Null on the server, which handles many players.</summary>
    public virtual Player? Player => null;

    /// <summary>The crafting state of the signed-in player.</summary>
    public virtual CraftingCache? CraftingCache => null;

    /// <summary>Creates battle models of heroes. Null if there are no battles.</summary>
    public virtual IBattleModels? BattleModels => null;

    public virtual string Language => "English";

    /// <summary>Whether texts highlight values that come from formulas.</summary>
    public virtual bool MarksValues => false;

    /// <summary>Formats a value for a text.</summary>
    public virtual string Write(object value, string format) => string.Format(CultureInfo.CurrentCulture, $"{{0:{format}}}", value);

    public virtual void Info(string text) { }

    public virtual void Warn(string text) { }

    public virtual void Error(string text) { }

    /// <summary>Logs an error only once, for code that runs repeatedly.</summary>
    public void ErrorOnce(string text)
    {
        lock (_told)
            if (!_told.Add(text)) return;
        Error(text);
    }
}
