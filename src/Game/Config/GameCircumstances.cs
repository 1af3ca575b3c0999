using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>What records find around them in the game.</summary>
internal sealed class GameCircumstances : Circumstances
{
    public override DateTime Now => ServerTimeManager.Instance.GetUTC();
    public override double RealTime => World.Current.Clock.RealTime;
    public override Player? Player => ProfileManager.Player;
    public override CraftingCache CraftingCache => ProfileManager.Instance.CraftingCache;
    public override string Language => LocalizationManager.ActiveLanguage;

    public override void Warn(string text) => World.Current.Log.Warning(text);

    public override void Error(string text) => World.Current.Log.Error(text);
}
