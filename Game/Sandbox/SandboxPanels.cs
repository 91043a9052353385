/*
 * Builds the interface of the sandbox: seven windows with tabs in a bar, the counters, the log and
 * the flash that answers a tap. Build first makes the shared handlers and the pool of names, then
 * calls Window once for each window, and at last hands everything to SceneMasterHandler_UI. Window
 * joins a parameter component to a SandboxWindow, whose rows are laid out by the callback given.
 * The order of those calls matters, since the number of windows already in the hub decides where
 * the next one goes. MakeRoom uses the heights gathered on the way to send back windows that would
 * be covered.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Game.Sandbox.Panels;
using Quarrymoor.World.Interface.Animators;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Game.Sandbox;

/// <summary>The windows over the level: tabs at the upper edge, which open at a place of their own and can be dragged away.</summary>
internal static class SandboxPanels
{
    /// <summary>
    /// Tabs follow one another at 170 + 8 = 178 units.
    /// </summary>
    private const float Margin = 16,
        TabEvery = SandboxWindow.TabWidth + 8;
    private static readonly Vector2 TopLeft = new(0, 1);

    public static void Build(UiBuilder ui)
    {
        var root = ui.Object;
        var (logic, hub, update) = (root.Add<UILogic_Handler>(), root.Add<UILogic_Param_Handler>(), root.Add<UILogic_Update_Handler>());
        var desk = ui.Box("Desk", new Place(Vector2.Zero, Vector2.One, TopLeft, Vector2.Zero, Vector2.Zero)).Object;
        const int TabsInARow = 3; // of a tall window; there the next one begins below
        // Where the first window of a tall screen opens: 16 + 3.5 * 48 + 16 = 200. Seven tabs make
        // three rows there, which end at 16 + 3 * 48 + 2 * 8 = 176. Window moves this mark down
        // after each window it places.
        float below = Margin + 3.5f * SandboxWindow.TabHeight + 16;
        var bar = ui.Box("Dock", new Place(TopLeft, Vector2.One, TopLeft, new(Margin, -Margin), new(0, SandboxWindow.TabHeight))).Object;

        // Made before the windows, because the People window and the scene handler at the end
        // share this one pool.
        var names = root.Add<BasePoolHandler>(p => (p.PoolHolder, p.Make) = (ui.Box("Marks", Place.Fill()).Object, Name));
        // Filled by Window and read by MakeRoom, which needs the height of windows other than its
        // own.
        var heights = new Dictionary<UICommonModuleHandler, float>();
        Window<UIMainLightingParams>("Light", static (w, p) =>
        {
            p.SunAngle = w.Number("Sun angle", 5, 85, 5);
            p.SunRotation = w.Number("Sun rotation", 0, 360, 15);
            p.StaticFakeLightsMultiply = w.Number("Lamps", 0, 4, .25f);
            p.UseDynamicShadows = w.Switch("People cast shadows");
            p.UseTopShadows = w.Switch("Shadows");
            p.UseStaticLighting = w.Switch("Lamps shine");
            p.MainLightConstantUpdate = w.Switch("The sun moves softly");
            w.Buttons(("Shadows anew", p.Call_OneShotShadows_Update), ("Keep as preset", p.KeepAsPreset));
        });
        Window<UIMainDebugParams>("Picture", (w, p) =>
        {
            p.RenderScale = w.Number("Sharpness", .25f, 1, .05f);
            p.UseAdaptiveRenderScale = w.Switch("Keeps the pace");
            p.ConstanUpdateShadows = w.Switch("The sun moves softly");
            w.Buttons(("60 fps", p.Set60Fps), ("30 fps", p.Set30Fps), ("20 fps", p.Set20Fps));
            w.Buttons(("360 lines", () => p.DrawLines(360)), ("540 lines", () => p.DrawLines(540)), ("All lines", () => p.DrawLines(-1)));
            w.Buttons(("Turn left", () => p.RotateLeft(90)), ("Turn right", () => p.RotateRight(90)));
            w.Buttons(("Light anew", logic.Call_StartUnlit), ("Values anew", logic.Call_UpdateUnlit), ("All anew", logic.Call_InitUnlit));
        });
        Window<UIPlaceLightParams>("Values", static (w, p) =>
        {
            p.Which = w.Choice();
            // The spread runs the Select at once, so the four rows are added here, in this order
            // and below the choice.
            p.Parts =
            [
                .. new[] { UIPlaceLightParams.FirstPart, "y, green", "z, blue", "w, alpha" }.Select(part => w.Number(part, 0, 1, .05f)),
            ];
            w.Buttons(("As a plan says it", p.WriteDown));
        });
        Window<UIFogOfWarDebugParams>("Mist", static (w, p) => w.Buttons(("Work it out anew", p.UpdateFOW)));
        Window<UIPaletteParams>("Colours", (w, p) =>
        {
            (p.Category, p.Entry) = (w.Number("Group", 1, 9, 1), w.Number("Colour", 1, 29, 1));
            (p.Number, p.Cover) = (w.Number("Number", 0, 128, 1), w.Number("Covers", 0, 1, .05f));
            p.Red = w.Number("Red", 0, 1, .05f);
            p.Green = w.Number("Green", 0, 1, .05f);
            p.Blue = w.Number("Blue", 0, 1, .05f);
            w.Buttons(("Group +", p.AddCategory), ("Group –", p.RemoveCategory), ("Up", p.MoveUp), ("Down", p.MoveDown));
            w.Buttons(("Colour +", p.AddColour), ("Colour –", p.RemoveColour), ("Any", p.AnyColours));
            // The palette is looked up at the click and not while building, so the buttons follow
            // whichever level is loaded by then. If any link on the way is missing, -1 is passed
            // on.
            w.Buttons([
                .. SandboxScenes.Levels.Select(level =>
                    (
                        level.Name,
                        (Action)(
                            () =>
                                logic.Call_SetColorPaletteTheme(
                                    logic.MasterSceneHandler?.WorldScene?.UnlitSystem?.PresetManager.IndexOf(level.Mood) ?? -1
                                )
                        )
                    )
                ),
            ]);
        });
        Window<UIPeopleParams>("People", (w, p) =>
        {
            p.Names = names;
            w.Buttons(("Wander", p.Wander), ("Hit", p.Hit));
            w.Buttons(("Silhouette", p.Outline), ("Names", p.Name));
        });
        Window<UINoParams>("Levels", (w, _) =>
        {
            (string, Action) Level(string name, int i) =>
                (name, () => logic.Call_LoadCustomLevel(ProjectConstants.LOAD_DEVELOPSCENE_ID + i));
            // The numbers count on the order in which SandboxScenes registers its scenes: the
            // master and the interface come first, so Day is 2, Evening 3 and Night 4. The sounds
            // come right after the levels, at 2 + 3 = 5.
            w.Buttons([.. SandboxScenes.Levels.Select((level, i) => Level(level.Name, i))]);
            w.Buttons(Level(SandboxScenes.SoundScene, SandboxScenes.Levels.Count), ("Close all windows", hub.CloseOpenedModules));
        });

        logic.DefaultFeedbackHandler = Feedback(ui);
        // The labels stack upwards from the lower edge in steps of 28: the resolution at 16, the
        // scale at 44 and the frame rate at 72.
        var counter = root.Add<UI_FpsCounter>(c =>
            (c.FpsLabel, c.RenderScaleLabel, c.DeviceScreenResolution) = (Corner(2), Corner(1), Corner(0))
        );
        ui.Box("Log", Place.BottomLeft(Margin, Margin, 800, 160), log => log.Object.Add<DebugConsole>(c =>
            {
                int line = 0;
                // Each kind has a line of its own, at 0, 36 and 72, so a warning doesn't overwrite
                // an error.
                foreach (var kind in new[] { LogKind.Warning, LogKind.Error, LogKind.Exception })
                    c.Labels[kind] = log.Label("", Styles.Tip, Place.BottomLeft(0, 36 * line++, 800, 32));
            }));
        root.Add<SceneMasterHandler_UI>(m =>
        {
            m.UIUpdate = update;
            m.UIParam = hub;
            m.UILogic = logic;
            m.FpsCounter = counter;
            m.UITargetHolder_Pooler = names;
        });

        Label Corner(int line) => ui.Label("", Styles.Tip, Place.BottomRight(Margin, Margin + 28 * line, 360, 28), Align.Right);

        static Poolable Name(SceneObject parent) =>
            new UiBuilder(parent)
                .Label("", Styles.Tip, new Place(Vector2.Zero, Vector2.Zero, new(.5f, 0), Vector2.Zero, new(200, 32)), Align.Center)
                .Object.Add<UIFollowTarget>();

        void Window<T>(string name, Action<SandboxWindow, T> content)
            where T : UICommonParamsHandler, new()
        {
            // Taken before this window joins the hub at the end, so the first one gets 0 and its
            // tab the first place.
            int number = hub.Runtime_DebugModules.Count;
            // Made before the window, whose callback needs it for the dock button, but put in its
            // place only afterwards, when the docked position is settled.
            var home = bar.Add(
                $"{name} goes here",
                new RectTransform(new Place(TopLeft, TopLeft, TopLeft, Vector2.Zero, new(SandboxWindow.TabWidth, SandboxWindow.TabHeight)))
            );
            var window = bar.Add(
                name,
                new RectTransform(new Place(TopLeft, TopLeft, TopLeft, Vector2.Zero, new(SandboxWindow.TabWidth, SandboxWindow.TabHeight))),
                o =>
                {
                    var module = o.Add<UICommonModuleHandler>();
                    // For a wide screen the tabs stand in one row, and the windows open in three
                    // columns at x = 16, 428 and 840, all at y = -88. The fourth window therefore
                    // shares its place with the first, which MakeRoom sorts out.
                    var place = module.ModuleReposition;
                    (place.DockedParent, place.UndockedParent) = (bar, desk);
                    (place.DockedPosition, place.UndockedPosition) = (
                        new(number * TabEvery, 0, 0),
                        new(Margin + number % 3 * (SandboxWindow.Width + 12), -Margin - 1.5f * SandboxWindow.TabHeight, 0)
                    );
                    foreach (var change in new[] { place.Open, place.Close, place.Dock, place.Undock })
                        change.Duration = .25f;
                    var parameters = o.Add<T>();
                    var shown = new SandboxWindow(o, module, name) { BeforeOpening = () => MakeRoom(module) };
                    // The height is known only after this, since it depends on the rows that
                    // content adds.
                    shown.Build(w => content(w, parameters));
                    heights[module] = shown.Height;
                    module.ModuleReferences.DockButton = SandboxWindow.Home(home, module);
                    if (!WindowShape.IsTall(o.Host))
                        return;
                    // The canvas is taken as 720 wide, so 1080 by 1920 gives a height of 1280. A
                    // window 406 high may then begin at 1280 - 406 - 16 = 858 at the lowest; if
                    // the mark is already at 1200, it opens at 858 and overlaps the one above.
                    float lowest = o.Host.Get<Application>().Size.Y * 720 / o.Host.Get<Application>().Size.X - shown.Height - Margin;
                    place.UndockedPosition = new(Margin, -Math.Min(below, lowest), 0);
                    place.DockedPosition = new(number % TabsInARow * TabEvery, -(number / TabsInARow) * (SandboxWindow.TabHeight + 8), 0);
                    below += shown.Height + Margin;
                }
            );
            home.Transform.LocalPosition = window.Get<UICommonModuleHandler>()!.ModuleReposition.DockedPosition;
            hub.Runtime_DebugModules.Add(window.Get<UICommonModuleHandler>());
        }

        // whoever would lie below the new window goes back to the bar
        void MakeRoom(UICommonModuleHandler opening)
        {
            var place = opening.ModuleReposition.UndockedPosition;
            // Goes through a copy, so that the list may change while windows close.
            foreach (var other in hub.OpenedModuleList.ToArray())
            {
                // Both places are upper left corners, with y growing upwards. Windows overlap when
                // they are less than a width apart and neither begins below the end of the other.
                // Two at the same place give (0, 0), and the open one closes; columns are 412
                // apart, more than the 400 of a window, so a neighbour stays.
                var way = other.Transform.LocalPosition - place;
                if (MathF.Abs(way.X) < SandboxWindow.Width && way.Y < heights[other] && -way.Y < heights[opening])
                    other.CloseDock();
            }
        }
    }

    private static UIFeedbackHandler Feedback(UiBuilder ui)
    {
        var flash = ui.Fill(Vector4.One, Place.Center(0, 0));
        // The flash lies over the panels and must not take the taps meant for them.
        flash.Catches = false;
        return flash.Object.Add<UIFeedbackHandler>(f =>
        {
            f.OriginParent = ui.Object;
            f.CustomAnimationHandlers.Add(
                flash.Object.Add<UICustomAnimatorAlpha>(a =>
                {
                    a.Target = flash;
                    a.Start = .5f;
                    a.End = 0;
                    a.Duration = .3f;
                })
            );
        });
    }
}

/// <summary>For windows that only have buttons.</summary>
public sealed class UINoParams : UICommonParamsHandler;
