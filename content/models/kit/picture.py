"""Light, camera and pictures for looking at a model."""
from .bake import *
from .ground import *


def late_afternoon(azimuth=215, height=27, sun=3.5, sky=.95, tint=(1, .84, .64), horizon="#F3E0C4"):
    """Warm low sun, pale blue sky that turns peach at the horizon.  azimuth: where the sun stands, 0 = +y, clockwise."""
    sc = bpy.context.scene
    s = bpy.data.objects.new("sun", bpy.data.lights.new("sun", "SUN"))
    s.data.energy, s.data.angle, s.data.color = sun, math.radians(1.2), tint
    a, h = math.radians(azimuth), math.radians(height)
    to_sun = Vector((math.sin(a) * math.cos(h), math.cos(a) * math.cos(h), math.sin(h)))
    s.rotation_euler = to_sun.to_track_quat("Z", "Y").to_euler()
    sc.collection.objects.link(s)
    w = bpy.data.worlds.new("sky")
    sc.world, w.use_nodes = w, True
    nt = w.node_tree
    bg = nt.nodes["Background"]
    tc, sep, ramp = nt.nodes.new("ShaderNodeTexCoord"), nt.nodes.new("ShaderNodeSeparateXYZ"), nt.nodes.new("ShaderNodeValToRGB")
    nt.links.new(tc.outputs["Generated"], sep.inputs[0])
    nt.links.new(sep.outputs["Z"], ramp.inputs[0])
    nt.links.new(ramp.outputs[0], bg.inputs[0])
    e = ramp.color_ramp.elements
    e[0].position, e[0].color = 0.0, (*linear(horizon), 1)
    e[1].position, e[1].color = .55, (*linear("#6FA6D6"), 1)
    m = e.new(.16)
    m.color = (*linear("#BFD6E2"), 1)
    bg.inputs[1].default_value = sky


def haze(start=45, end=420, colour="#EBDCC6", most=.75):
    """Distance fog for pictures: linear from start to end.  Call after export() and late_afternoon()."""
    for m in bpy.data.materials:
        if m.use_nodes and "Principled BSDF" in m.node_tree.nodes and "haze" not in m.node_tree.nodes:
            nt = m.node_tree
            dist, ramp, mix, glow = (nt.nodes.new("ShaderNode" + n) for n in ("CameraData", "MapRange", "MixShader", "Emission"))
            mix.name = "haze"
            for i, v in ((1, start), (2, end), (3, 0), (4, most)):
                ramp.inputs[i].default_value = v
            glow.inputs[0].default_value = (*linear(colour), 1)
            glow.inputs[1].default_value = bpy.context.scene.world.node_tree.nodes["Background"].inputs[1].default_value
            nt.links.new(dist.outputs["View Distance"], ramp.inputs[0])
            nt.links.new(ramp.outputs[0], mix.inputs[0])
            nt.links.new(nt.nodes["Principled BSDF"].outputs[0], mix.inputs[1])
            nt.links.new(glow.outputs[0], mix.inputs[2])
            nt.links.new(mix.outputs[0], nt.nodes["Material Output"].inputs[0])


def mark_backfaces():
    """Faces that the game doesn't draw because they are seen from behind glow magenta."""
    for m in bpy.data.materials:
        if "backface" not in m and m.use_nodes and m.name != "glass" and "Material Output" in m.node_tree.nodes:
            nt = m.node_tree
            m["backface"] = True
            geo, mix, glow = (nt.nodes.new("ShaderNode" + n) for n in ("NewGeometry", "MixShader", "Emission"))
            glow.inputs[0].default_value = (1, 0, 1, 1)
            last = nt.nodes["Material Output"].inputs[0]
            nt.links.new(geo.outputs["Backfacing"], mix.inputs[0])
            nt.links.new(last.links[0].from_socket, mix.inputs[1])
            nt.links.new(glow.outputs[0], mix.inputs[2])
            nt.links.new(mix.outputs[0], last)


def camera(at, look, lens=45):
    sc = bpy.context.scene
    cam = bpy.data.objects.new("cam", bpy.data.cameras.new("cam"))
    sc.collection.objects.link(cam)
    cam.location = at
    cam.rotation_euler = (Vector(look) - Vector(at)).to_track_quat("-Z", "Y").to_euler()
    cam.data.lens, sc.camera = lens, cam


def render(name, samples=64, size=(1280, 720)):
    """Writes build/pictures/NAME.png."""
    path = os.path.join(HERE, "../../build/pictures", name + ".png")
    sc = bpy.context.scene
    sc.render.engine = "CYCLES"
    c = sc.cycles
    c.samples, c.use_denoising, c.max_bounces, c.diffuse_bounces = samples, False, 5, 2
    c.sample_clamp_indirect, c.sample_clamp_direct, c.caustics_reflective = 2, 8, False
    c.use_adaptive_sampling, c.adaptive_threshold = True, .008
    sc.view_settings.view_transform = "Standard"
    sc.render.resolution_x, sc.render.resolution_y, sc.render.filepath = size[0], size[1], path
    if "check" in ARGUMENTS:
        mark_backfaces()
    bpy.ops.render.render(write_still=True)


def show_vehicle(name, objects, samples=64, size=(1280, 720), at=(6.4, -7.0, 2.3), look=(0, -.1, .75), lens=50):
    """Picture of a vehicle in a marked bay, ground fading into the sky."""
    bpy.ops.mesh.primitive_plane_add(size=900)
    g = bpy.context.object
    m = bpy.data.materials.new("studio")
    m.use_nodes = True
    m.node_tree.nodes["Principled BSDF"].inputs["Base Color"].default_value = (*linear("#B8B2AA"), 1)
    m.node_tree.nodes["Principled BSDF"].inputs["Roughness"].default_value = .8
    g.data.materials.append(m)
    wheels = [-o.matrix_world.to_translation().y for o in objects if o.name.startswith("wheel")]
    if wheels:
        a, b, bay = min(wheels) - 1.9, max(wheels) + 1.7, Ground()
        for x in (-1.75, 1.75):
            bay.rectangle(x - .06, -b, x + .06, -a, "bay", "marking")
        bay.rectangle(-1.81, -a, 1.81, -a + .12, "bay", "marking")
        lines = list(bay.build().values())
        lines[0].location.z = .004
        bake(lines, ground=False, rays=4)
    else:                                    # afloat
        water = m.node_tree.nodes["Principled BSDF"]
        water.inputs["Base Color"].default_value, water.inputs["Roughness"].default_value = (*linear("#5E8FA3"), 1), .18
    late_afternoon(azimuth=120, height=33)
    haze(14, 110, "#F3E0C4", 1)
    camera(at, look, lens)
    render(name, samples, size)


def coarsen(parts, share):
    """Leaves this share of their triangles."""
    for mesh in {part.data for part in parts}:
        part = next(p for p in parts if p.data == mesh)
        part.modifiers.new("coarse", "DECIMATE").ratio = share
        bpy.context.view_layer.update()
        coarse = bpy.data.meshes.new_from_object(part.evaluated_get(bpy.context.evaluated_depsgraph_get()))
        part.modifiers.clear()
        mesh.user_remap(coarse)


def finish_vehicle(name, parts, reach=1.1, plain=False, at=(6.4, -7.0, 2.3), look=(0, -.1, .75), lens=50, solid_top=99, belly=.12):
    """Bakes and writes a vehicle, its first part being the body, and takes its picture when asked for.
    solid_top: masts above this height are no obstacle. belly: how high it is above the ground, so that it doesn't touch a ramp's edge."""
    bake(parts, reach=reach, plain=plain, ground=any(o.name.startswith("wheel") for o in parts))
    bpy.context.view_layer.update()
    name += "_afar" if AFAR else "_low" if LOW else ""
    if AFAR:
        coarsen(parts, .33)
    export(
        name + ".glb",
        parts + [hull_of("body", parts[0], [-o.location.y for o in parts if o.name.startswith("wheel")], solid_top, belly)])
    if SAMPLES:
        bpy.data.objects.remove(bpy.data.objects["collider_body"])
        show_vehicle(name, parts, SAMPLES, at=at, look=look, lens=lens)
