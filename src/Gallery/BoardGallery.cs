using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the battle's board without a battle.</summary>
public sealed class BoardGallery : Component
{
    private MatchBoard _board = null!;

    [Set] public required GemBoardRenderer Gems { get; init; }

    protected override void OnFirstFrame()
    {
        var data = ShippedContent.Load();
        var config = BoardConfig.LoadForMission(data, data.Missions.Values.First(), new(() => World.Clock.Time), World.Random);
        var pack = World.Service<Assets>().Get<ObjectTemplate>(data.Assets[data.Board.DefaultGemPackAsset].GetAssetPath()).Make(Object).Need<GemPack2>();
        Gems.ClampBoardDimensions(config);
        _board = new(config);
        _board.FillInitialBoard();
        Gems.GemPacks = data.GemTypes.Keys.ToDictionary(id => id, _ => pack);
        Gems.BindBoard(_board);
        Gems.Init();
        Gems.PlaceAllGems();
        Gems.PrepareForDropOn(2, 0.25f);
        Gems.EnableAnimation = true;
    }
}
