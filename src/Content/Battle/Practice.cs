namespace QV.Content;

/// <summary>Practice battles against other players' heroes: where they are fought.</summary>
public sealed class Practice : Chapter
{
    public override void Write()
    {
        var practice = Data.PracticeBattleSettings;
        (practice.LocalizedDisplay, practice.MusicAssetId) = (Text("Skirmish"), Music.Boss);
        practice.EnvironmentAssetIds = ["moonlit_meadow", "ember_bazaar", "grand_theatre"];
        practice.AffinityPercentageInitial = practice.AffinityPercentageGeneral = [1, 1, 1, 1, 1, 1];
    }
}
