/*
 * Builds the screen of character creation: a sign, a row of two arrows for each part, and two
 * answers at the bottom. Arrows and shuffle go to the CharacterCreationManager, which passes them
 * on to the scene; continue loads the camp.
 */
using System.Numerics;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Screens;
using static Quarrymoor.Ui.Character.CharacterCreationPartEnum;

namespace Quarrymoor.Ui.Character;

/// <summary>Arrows on both sides of who is dressed: the upper ones for the head, the lower ones for what they wear.</summary>
public sealed class CharacterCreationScreen : ScreenBaseBehaviour
{
    protected override void OnCreate() =>
        Object.With(ui =>
        {
            ui.Sign("CHARACTER_WHO", new(0, -48));
            Arrows(ui, "Head", HEAD, 90);
            Arrows(ui, "Body", BODY, -40);
            ui.Box("Answers", Place.Bottom(32, 600, 84), answers =>
            {
                // The click is bound to the manager, which looks for its behaviour only when
                // clicked, so the scene may register after the screen is built.
                answers.Slate("CHARACTER_SHUFFLE", Place.Left(0, 272, 72), Context.CharacterCreationManager.ShuffleParts);
                answers.Brass("CHARACTER_CONTINUE", Place.Right(0, 304, 84), Context.LoadCamp, main: true);
            });
        });

    private static void Arrows(UiBuilder ui, string name, CharacterCreationPartEnum part, float height) =>
        ui.Box(name, Place.Center(560, 80, 0, height), row =>
        {
            row.Slate("", Place.Left(0, 80, 80), () => Context.CharacterCreationManager.ChangePart(part, -1), "icons/back").Object.Name =
                $"{name} left";
            var right = row.Slate(
                "",
                Place.Right(0, 80, 80),
                () => Context.CharacterCreationManager.ChangePart(part, 1),
                "icons/back"
            ).Object;
            right.Name = $"{name} right";
            // The picture of the left arrow serves here too, mirrored by -1 in x; it is found
            // under the name of its icon.
            right.Find("icons/back")!.Transform.LocalScale = new(-1, 1, 1);
        });
}
