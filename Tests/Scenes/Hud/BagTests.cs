/*
 * Checks what the bag popup lists and what its slip tells, in a place played without a window. The
 * constructor sets up a host and a place with a fixed stock, and xUnit makes a new instance for
 * each test, so neither test sees the other's changes. The tests change the materials model or the
 * developer flag, let the host run and read the texts from the popup.
 */
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Ui.Bag;
using Xunit;

namespace Quarrymoor.Scenes.Hud;

public sealed class BagTests : IDisposable
{
    private const int Wool = 101,
        Clay = 104,
        Key = 107;

    private readonly HeadlessHost _run = new();
    private readonly LocationPlay _play;

    public BagTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        // Of this stock a player's bag shows 101 and 104. 102 has the amount 0, 3 is the energy,
        // which comes up for developers, and 4711 appears in neither test's list.
        _play = new LocationPlay(
            _run.Host.Create("Test"),
            TestContent.Yard,
            materials: """{"MaterialDefinitionId":3,"Amount":35},{"MaterialDefinitionId":101,"Amount":7},{"MaterialDefinitionId":102,"Amount":0},{"MaterialDefinitionId":4711,"Amount":1},{"MaterialDefinitionId":104,"Amount":4}"""
        );
        _play.HearOut(_run);
    }

    public void Dispose() => _run.Dispose();

    [Fact]
    public void TheBagHoldsWhatIsLeftAndTellsAboutIt()
    {
        var materials = (MaterialsModel)_play.Model.MaterialsModelReadOnly;
        var bag = _play.Context.PopupManager.Open<BagPopupBehaviour>();
        _run.Run(.5);
        // Looks the items up anew at each call, because the list changes while the test runs.
        List<MaterialItemBehaviour> Items() => bag.Object.AllBelow<MaterialItemBehaviour>();
        var slip = bag.Object.GetBelow<BagSlipBehaviour>()!;
        Assert.Equal([(Wool, "7"), (Clay, "4")], Items().Select(i => (i.MaterialId, i.AmountText.Text)));
        Assert.Equal(("Heather wool", "7"), (slip.ItemNameText.Text, slip.MaterialAmountText.Text));

        _run.Tap("Clay");
        materials.AddMaterial(Clay, 2, MaterialsSourceTypeEnum.PRICE_PROCESS);
        _run.Step(3);
        Assert.Equal(("Clay", "6"), (slip.ItemNameText.Text, slip.MaterialAmountText.Text));

        _play.Context.PopupManager.Close<BagPopupBehaviour>();
        _run.Run(.5);
        materials.RemoveMaterial(Wool, 7, MaterialsSourceTypeEnum.PRICE_PROCESS);
        materials.AddMaterial(Key, 1, MaterialsSourceTypeEnum.PRICE_PROCESS);
        // The result is not taken: Items and slip go on reading the first bag, so the test rests
        // on the same popup coming back.
        _play.Context.PopupManager.Open<BagPopupBehaviour>();
        _run.Run(.5);
        // Wool went from 7 to 0 and has left the list, clay stays at 4 + 2 = 6, and the key is
        // new. The clay tapped before closing is still the one on the slip.
        Assert.Equal([(Clay, "6"), (Key, "1")], Items().Select(i => (i.MaterialId, i.AmountText.Text)));
        Assert.Equal("Clay", slip.ItemNameText.Text);
    }

    /// <summary>Developers also see what players don't, and the number of each.</summary>
    [Fact]
    public void DevelopersSeeAll()
    {
        _play.Model.IsDeveloperMode = true;
        var bag = _play.Context.PopupManager.Open<BagPopupBehaviour>();
        _run.Run(.5);
        Assert.Equal(
            [Wool, Clay, (int)MaterialIdEnum.ENERGY],
            bag.Object.AllBelow<MaterialItemBehaviour>().Select(static i => i.MaterialId)
        );
        _run.Shown("[Invisible]");
        _run.Shown("Clay [104]");
    }
}
