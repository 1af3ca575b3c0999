using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Provides the game state that configuration records need.</summary>
public sealed class GameDataContext : DataContext
{
    [PlayerPref(Default = 0)] public const string MarksValuesKey = "highlightFormatSymbols";

    public override DateTime Now => ServerTimeManager.Instance.GetUTC();
    public override double RealTime => World.Current.Clock.RealTime;
    public override Player? Player => ProfileManager.Player;
    public override CraftingCache CraftingCache => ProfileManager.Instance.CraftingCache;
    public override IBattleModels? BattleModels => World.Current.Service<BattleModelSource>().Models;
    public override string Language => LocalizationManager.ActiveLanguage;

    public override bool MarksValues => World.Current.Service<StoredSettings>().GetInt(MarksValuesKey) != 0;

    public override string Write(object value, string format) =>
        format.Equals("roman", StringComparison.OrdinalIgnoreCase) && value.IsNumericType() ? Util.ArabicToRoman((int)Math.Round(Convert.ToDouble(value)))
        : WordedText.Fill($"{{0:{format}}}", otherwise: "{0}", value);

    public override void Info(string text) => World.Current.Log.Info(text);

    public override void Warn(string text) => World.Current.Log.Warning(text);

    public override void Error(string text) => World.Current.Log.Error(text);
}
