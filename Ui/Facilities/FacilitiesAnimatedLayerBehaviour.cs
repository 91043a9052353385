/*
 * Flies a copy of a facility's picture from its card to the store button. One image, made in
 * OnCreate, serves for each flight: PlayMoveFacilityToStorage puts it over the source and starts
 * it, and the end of the flight hides it. The finished flag turns false for the length of a
 * flight, for whoever has to wait for it. Storage must be set before the first flight.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Facilities;

/// <summary>Over all cards: what is stored flies from its place to the button of the store.</summary>
public sealed class FacilitiesAnimatedLayerBehaviour : ThornEngineBehavior<PresentationContext>
{
    private Image _facilityImage = null!;

    /// <summary>Where the store is.</summary>
    public RectTransform Storage { get; set; } = null!;
    public bool IsMoveFacilityToStorageAnimationFinished { get; private set; } = true;

    protected override void OnCreate() =>
        Object.With(ui =>
        {
            _facilityImage = ui.Part<Image>("Flying", Place.Center(152, 152), i => (i.KeepAspect, i.Catches) = (true, false));
            _facilityImage.Object.Active = false;
        });

    /// <summary>
    /// Being switched off in mid-flight must not leave the flag at false, or whoever waits for it
    /// could be held up.
    /// </summary>
    protected override void OnDisable()
    {
        _facilityImage.Object.Active = false;
        IsMoveFacilityToStorageAnimationFinished = true;
    }

    public void PlayMoveFacilityToStorage(Image source)
    {
        _facilityImage.Picture = source.Picture;
        _facilityImage.Object.Active = true;
        (_facilityImage.Transform.Position, _facilityImage.Transform.LocalScale) = (new(source.Rect.Center, 0), Vector3.One);
        IsMoveFacilityToStorageAnimationFinished = false;
        _facilityImage
            .Transform.FlyTo(new(Storage.Center, 0))
            .Done(() =>
            {
                _facilityImage.Object.Active = false;
                IsMoveFacilityToStorageAnimationFinished = true;
            });
    }
}
